#include "stage.h"

#include "sequencing/bound_members.h"

namespace sequencing {

CLASS(Dummy);
BIND_MEMBERS(Dummy)
    .Property<&Dummy::Level, &Dummy::SetLevel>("Level")
    .Field<&Dummy::tint>("Tint")
    .Field<&Dummy::open>("Open")
    .Call<&Dummy::Say>("Say")
    .Call<&Dummy::SetShine>("SetShine")
    .Call<&Dummy::Burst>("Burst");

void Dummy::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Tells", tells);
}

void Dummy::SetShine(float value) {
  shine = value * 10;
  if (onShine) onShine();
}

void Dummy::SetLevel(float value) {
  level = value;
  if (tells) Say(engine::Format("{0:F3}", value));
}

}  // namespace sequencing

using Vantor.Entities;

namespace Vantor.Tests.Entities;

record struct Armour(int Value) : IComponent;
record struct Fuel(int Value) : IComponent, IEnableable;
struct Burning : IComponent;
struct Moored : IComponent, IEnableable;
record struct Wreckage(int Value) : ICleanup;
struct OilSlick : ICleanup;
record struct Callsign(uint Key) : IKeyed;
record struct CrewMember(Entity Entity) : IBufferElement;
readonly record struct Bearing(string Note, Entity To);
record struct Rigging(Bearing Nested, Entity Foreign, Bearing[] Many) : IComponent;

sealed class Orders : IComponent
{
    public string Text = "";
}

/// <summary>A system that runs the function it is given.</summary>
sealed class Scripted(Action<World, Changes> work) : EntitySystem
{
    protected override void OnUpdate() => work(World, Later);
}

using Zeph.Air;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle;

namespace Zeph.Presentation.Aircraft;

/// <summary>Keeps a helicopter's rotors at full spin, and lets them run down when it has been shot.</summary>
public sealed class HelicopterAnimationView : ViewPart
{
    const float SecondsToRunDown = 6;

    public required Rotors Rotors { get; init; }

    public override void UpdateView(World world, Entity entity) =>
        Rotors.Spin = world.Has<DeadTag>(entity) ? Maths.MoveTowards(Rotors.Spin, 0, App.Clock.DeltaTime / SecondsToRunDown) : 1;
}

/// <summary>The sound of a living helicopter that the player sees.</summary>
public sealed class HelicopterEngineView(string sfxName) : ViewPart
{
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    readonly EngineLoop _EngineSound = new(sfxName);

    public override void UpdateView(World world, Entity entity)
    {
        var flight = world.Get<HelicopterMovementData>(entity);
        if (world.Has<DeadTag>(entity) || !_VisionService.IsEntityVisible(entity))
            _EngineSound.Stop();
        else
            _EngineSound.KeepPlaying(_AudioService, Transform, flight.CurrentMovePower / (flight.MovePower * flight.ForwardMoveCoef));
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _EngineSound.Stop();
        base.CleanUpView(world, entity);
    }
}

using Zeph.Air;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Models.Units;

namespace Zeph.Presentation.Landing;

static class LandedExtensions
{
    /// <summary>Whether a vehicle has arrived, though it may still be deploying.</summary>
    public static bool HasLanded(this World world, Entity vehicle) => world.Has<LandingBegin>(vehicle) || world.Has<LandingReady>(vehicle);
}

/// <summary>A vehicle travels with its launcher stowed, and raises it once it has landed.</summary>
public sealed class LandingAnimationView : ViewPart
{
    const float SecondsToDeploy = 2.5f, LauncherDegrees = 40;

    float _Deployed;

    public required ModelView Model { get; init; }

    public override void UpdateView(World world, Entity entity)
    {
        if (world.Has<DeadTag>(entity) || !world.HasLanded(entity))
            return;

        _Deployed = Maths.MoveTowards(_Deployed, 1, App.Clock.DeltaTime / SecondsToDeploy);
        Model.TurnPart(UnitBuilder.Launcher, -LauncherDegrees * Maths.SmoothStep(0, 1, _Deployed));
    }
}

/// <summary>The engine of a vehicle that the player sees, under load until it has landed; its stop is announced.</summary>
public sealed class LandingEngineView(string sfxName) : ViewPart
{
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    readonly EngineLoop _EngineSound = new(sfxName);
    bool _IsMoving;

    public override void UpdateView(World world, Entity entity)
    {
        bool wasMoving = _IsMoving;
        _IsMoving = !world.HasLanded(entity);
        if (wasMoving && !_IsMoving)
            _SignalBus.FireSignal(new LandingStopSignal(entity));

        if (world.Has<DeadTag>(entity) || !_VisionService.IsEntityVisible(entity))
            _EngineSound.Stop();
        else
            _EngineSound.KeepPlaying(_AudioService, Transform, _IsMoving ? 1 : 0);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _EngineSound.Stop();
        base.CleanUpView(world, entity);
    }
}

/// <summary>Announces once that its vehicle is ready to fight.</summary>
public sealed class LandingReadyView : ViewPart
{
    bool _SignalShot;

    public override void UpdateView(World world, Entity entity)
    {
        if (_SignalShot || !world.Has<LandingReady>(entity))
            return;
        _SignalShot = true;
        _SignalBus.FireSignal(new LandingReadySignal());
    }
}

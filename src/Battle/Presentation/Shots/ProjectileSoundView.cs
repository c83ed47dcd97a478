using Quill.Protocol;
using Vantor.Drawing;
using Vantor.Sound;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Projectiles;

namespace Zeph.Presentation.Shots;

/// <summary>The roar of a rocket's motor, and the rush of an enemy's shell that comes close.</summary>
public sealed class ProjectileSoundView : ViewPart
{
    /// <summary>Metres from the camera. The rush swells for a moment, so it begins well before the shell is there.</summary>
    const float PassesWithin = 40;

    const float FadeSeconds = 0.15f;

    public string? FlightSfx, PassSfx;

    [Dependency] readonly AudioService _AudioService = null!;

    PlayingSound? _Flight, _Pass;
    bool _AwaitsLaunch, _AwaitsPass;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        bool isEnemy = world.TryGetSingleton(out LocalPlayerData player) && player.Team != world.Get<TeamData>(entity).TeamID;
        _AwaitsLaunch = FlightSfx is not null;
        _AwaitsPass = PassSfx is not null && isEnemy;
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (_AwaitsLaunch && world.IsEnabled<ProjectileLaunchedTag>(entity))
        {
            _AwaitsLaunch = false;
            _Flight = _AudioService.PlaySound3D(FlightSfx!, forceSingle: false, rise: false, Transform);
        }

        if (_AwaitsPass && Camera.Main is { } camera && Vector3.Distance(camera.Transform.Position, Transform.Position) < PassesWithin)
        {
            _AwaitsPass = false;
            string gun = world.Get<GameEntityId>(entity).Id.GetWeaponId().ToString();
            _Pass = _AudioService.PlaySound3D(gun, PassSfx!, forceSingle: false, rise: false, Transform.Position);
            _Pass?.Following = Transform;
        }
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _Flight?.Stop(FadeSeconds);
        _Flight = null;

        // The view moves on to another shell, and the rush ends where this one did.
        _Pass?.Following = null;
        _Pass = null;
        base.CleanUpView(world, entity);
    }
}

/*
 * Moves the weapon's elevation root back along its own axis after a shot and returns it. A shot
 * records the rest position and restarts the clock; updates then derive the offset from the time
 * elapsed, until the rest position is cleared and the view idles again.
 */
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Weapons;

namespace Zeph.Presentation.Mounts;

/// <summary>Throws a gun's barrels back with each shot and runs them out again. The player feels the kick of their own.</summary>
public sealed class RecoilView : ViewPart
{
    const float BackSeconds = 0.04f, OutSeconds = 0.55f;

    public required WeaponView _Weapon;
    public required RecoilCue _Recoil;

    Vector3? _Rest;
    float _SinceShot;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Rest = null;
        _SignalBus.Subscribe<ShootSignal>(OnShoot, this);
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (_Rest is not { } rest || _Weapon.ElevationRoot.IfAlive() is not { } barrels)
            return;

        _SinceShot += App.Clock.DeltaTime;
        // The smaller term wins: at 0.02 seconds the first gives 0.5, at 0.04 both give 1, at
        // 0.295 the second is down to 0.5. From 0.55 on it is 0, so the last update puts the
        // barrels exactly at rest.
        float back = MathF.Min(_SinceShot / BackSeconds, 1 - Maths.SmoothStep(BackSeconds, OutSeconds, _SinceShot));
        barrels.LocalPosition = rest - barrels.LocalRotation.Forward() * (_Recoil.Metres * back);
        if (_SinceShot >= OutSeconds)
            _Rest = null;
    }

    void OnShoot(ShootSignal signal)
    {
        if (signal.Entity != Owner)
            return;

        // A shot during recoil keeps the recorded position; reading it again would take the
        // displaced barrels for their rest.
        _Rest ??= _Weapon.ElevationRoot.IfAlive()?.LocalPosition;
        _SinceShot = 0;
        bool isPlayers = World.Has<LocalPlayerControlTag>(World.CarrierOf(Owner)) && !World.Has<AutoFireWeaponTag>(Owner);
        if (isPlayers && _Recoil.ShakeSeconds > 0)
            _SignalBus.FireSignal(new ImpactFeedbackSignal(_Recoil.ShakeSeconds));
    }
}

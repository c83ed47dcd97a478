/*
 * Reads, in each late update, the launched bombs listed on the owner of the controlled airplane
 * and turns each into an ExpectedImpact for the shared WorldTargetViews. The views hang under a
 * root object that OnLoad creates and OnUnload destroys. The hide-interface signal only toggles
 * that root, so the marks go on being updated while hidden.
 */
using Vantor.Drawing;
using Zeph.Air;
using Zeph.Core;
using Zeph.Hud;
using Zeph.Lifecycle;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Crosshairs.OnWater;

/// <summary>While the player flies an airplane, marks where each falling bomb of its squadron will land.</summary>
public sealed class AirbombTargetPredictionService : HudService
{
    SceneObject _Root = null!;
    WorldTargetViews _TargetViews = null!;

    protected override void OnLoad()
    {
        _Root = new SceneObject("Falling bombs");
        _TargetViews = new WorldTargetViews(_Root, areBombs: true);
        Listen<HideInterfaceSignal>(signal => _Root.IfAlive()?.Active = !signal.IsHidden);
    }

    protected override void OnUnload() => _Root.IfAlive()?.Destroy();

    protected override void LateUpdate()
    {
        if (World.Has<AirplaneTag>(Controlled)
            && World.Any<GameInProgressTag>()
            && World.TryGetBuffer<LaunchedAirbombElement>(World.OwnerOf(Controlled), out var bombs))
        {
            foreach (var bomb in bombs)
                Mark(bomb.Value);
        }

        // Stands outside the condition, so the frame is closed even without an airplane or a bomb
        // to mark.
        _TargetViews.EndFrame();
    }

    void Mark(Entity bomb)
    {
        if (!World.TryGet(bomb, out AirbombInitialData fall))
            return;

        World.TryGet(bomb, out SplashData splash);
        // The time left is the whole flight less the bomb's age: a 6 s flight at an age of 4.5 s
        // leaves 1.5 s.
        var impact = new ExpectedImpact(
            World.Get<TransformData>(bomb).Position,
            fall.PredictedTargetPosition,
            splash.SplashMaxRadius,
            splash.SplashMinRadius,
            SecondsLeft: fall.InitialFlyTime - World.Get<ExistenceTime>(bomb).ExistenceTimeTicks.TicksToSeconds(),
            fall.InitialFlyTime);

        // A bomb that has missed goes on sinking for some seconds.
        if (impact.SecondsLeft > 0)
            _TargetViews.Show(impact, Camera.Main?.Transform.Forward.Heading() ?? 0);
    }
}

/*
 * Stages ship abilities on a dusk-to-dawn independent sea scene that needs no battle. OnCreated
 * makes the stage, opens the camera and starts the Play routine, which spawns five ships and then
 * triggers their abilities by time. Each late frame hands the camera's position to the stage's
 * world. The stage is owned here and disposed with the scene.
 */
using System.Collections;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Zeph.Abilities.Kinds;
using Zeph.Core;
using Zeph.Gallery.Models;
using Zeph.Physics;
using Zeph.Tests.Lifecycle;
using Zeph.Tests.Presentation;

namespace Zeph.Gallery.Presentation;

/// <summary>The camera follows no ship, so no smoke is thinned; <c>--aim</c> thins it as in a battle.</summary>
[GalleryScene("abilities", "smoke hides a friend and an enemy; a cruiser burns, floods and throws flares; a charge bursts at 24 s")]
sealed class AbilitiesScene : SeaScene
{
    const byte Friend = PlayedRoom.PlayerTeam, Enemy = PlayedRoom.EnemyTeam;

    AbilityStage _Stage = null!;
    Camera _Camera = null!;

    protected override void OnCreated()
    {
        _Stage = new AbilityStage();
        _Camera = Open(from: new Vector3(0, 9, -38), to: new Vector3(0, 5, 30), fieldOfView: 48);
        OceanAuthoring.Build(Seascape.Current!.Mood.Waves, Object);
        Start(Play());
    }

    protected override void OnLateFrame()
    {
        // The world knows the camera only through this component, so it is refreshed after the
        // frame's movement.
        _Stage.World.Singleton<CameraInfo>().Position = _Camera.Transform.Position;
        if (Option("--aim") is null)
            _Camera.ClearSight = 0;
    }

    protected override void OnDestroyed() => _Stage.Dispose();

    IEnumerator Play()
    {
        // The order counts: the first three ids are picked by index below as the cruiser, the
        // smoke layer and the fire ship.
        uint[] ids =
        [
            _Stage.Own("halvgard", new Vector3(-15, 0, 2), heading: 65),
            _Stage.Other("brontavel", new Vector3(5, 0, 42), heading: 95, Friend),
            _Stage.Other("torrevik", new Vector3(-62, 0, 85), heading: 120, Friend),
            _Stage.Other("velnar", new Vector3(42, 0, 75), heading: 80, Friend),
            _Stage.Other("tarrick", new Vector3(22, 0, 105), heading: -70, Enemy),
        ];
        // Spawning returns only ids; the short wait lets the entities appear before Find looks for
        // them.
        yield return Wait.Seconds(0.2);
        Entity[] ships = [.. ids.Select(_Stage.Range.Find)];
        var cruiser = ships[0];
        var layer = ships[1];
        var fireShip = ships[2];

        _Stage.Afflict(cruiser, "Fire_1", "Sink_3");
        _Stage.Range.Steer(layer, throttle: 1);
        Repeat(() => _Stage.Use<SmokeAbility>(layer), first: 3, every: 40);
        Repeat(() => _Stage.Use<FlareAbility>(cruiser), first: 11, every: 20);
        yield return Wait.Seconds(20);
        _Stage.Range.Hit(fireShip, share: 1, Vector3.Zero);
        yield return Wait.Seconds(0.3);
        // This comes 20.5 seconds into the routine (0.2 + 20 + 0.3), just after a hit for the
        // whole of the ship's health.
        _Stage.Use<BranderAbility>(fireShip);
    }
}

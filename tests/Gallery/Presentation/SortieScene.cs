using Quill.Composition;
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Core.Worlds;
using Zeph.Hud.Hiding;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Rendering.Weather;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.Tests;

namespace Zeph.Gallery.Presentation;

/// <summary>
/// A real duel of bots, seen from beside a unit that one of them sends out: <c>--unit ID</c>, <c>--enemy NAME</c>. <c>--shot-down
/// SECONDS</c> destroys the unit that long after the start.
/// </summary>
[GalleryScene("sortie", "the camera follows an aircraft or escort from its ship to the enemy: --unit ID --enemy NAME")]
sealed class SortieScene : GalleryScene
{
    const float OpenWater = -260, HalfDistance = 85, East = 90;

    protected override void OnFirstFrame()
    {
        var line = App.Options.CommandLine;
        var unit = ItemCatalogue.Shipped.Get<UnitItem>(line.Value("--unit") ?? "pawn_bomber_ulmatra_1");
        var fleet = new StagedFleet(
            PlacedShip.Carrying(unit, -HalfDistance, OpenWater, East),
            new PlacedShip(line.Value("--enemy") ?? "velnar", HalfDistance, OpenWater, Team: 1));
        var start = new StartOptions(FirstContext.TeamBattle, Weather: EnvironmentSettingsData.Find(line.Value("--weather")))
        {
            Map = Scenes.map_1_archipelago,
            Autopilot = true,
        };
        ProjectAppInitializationPoint.InitializeApplication(start, task =>
        {
            fleet.BeforeTask(task);
            if (task is InjectSystemsTask)
                new SceneObject("Wingman").Add(new Wingman { Unit = unit, ShotDownAt = line.Number<double>("--shot-down") });
        });
    }

    /// <summary>Overrides the battle's camera, and stays with a unit until its wreck is gone.</summary>
    [ExecutionOrder(98)]
    sealed class Wingman : Component
    {
        /// <summary>Metres from the unit, in its own frame: to the camera, and to the point that it looks at.</summary>
        static readonly Vector3 _Eye = new(7, 3, -13), _Focus = new(0, -2, 8);

        Entity _Followed;

        public required UnitItem Unit { get; init; }
        public double? ShotDownAt { get; set; }

        protected override void OnLateFrame()
        {
            if (CompositionRoot.Container.Resolve<World>() is not { IsDisposed: false } world)
                return;
            if (!world.Has<WorldMatrix>(_Followed))
                _Followed = FirstUnit(world);
            if (!world.TryGet(_Followed, out WorldMatrix unit))
                return;

            if (App.Clock.GameTime >= ShotDownAt)
                ShootDown(world);

            // The markers belong to the battle's camera.
            if (CompositionRoot.Container.Resolve<GameHideUIService>() is { IsHidded: false })
                CompositionRoot.Container.Require<SignalBus>().FireSignal(new HideInterfaceSignal(IsHidden: true));

            var heading = Rotations.Euler(0, unit.Forward.Heading(), 0);
            Camera.Main?.Transform.SetPose(unit.Position + heading.Rotate(_Eye), heading * Rotations.Look(_Focus - _Eye));
        }

        void ShootDown(World world)
        {
            ShotDownAt = null;
            RoomDamage.Report(world.Get<GameEntityId>(world.MainPawnOf(1)).Id, world.Get<GameEntityId>(_Followed).Id);
        }

        Entity FirstUnit(World world)
        {
            foreach (var pawn in world.Each<PawnTypeData, ItemIdData>())
            {
                if (world.Get<ItemIdData>(pawn).ItemId.StartsWith(Unit.MainItemId, StringComparison.Ordinal))
                    return pawn;
            }

            return Entity.Null;
        }
    }
}

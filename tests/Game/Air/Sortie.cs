using Vantor.Controls;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Rendering.Cameras;
using Zeph.Startup;
using Zeph.Weapons;

namespace Zeph.Tests.Air;

/// <summary>A match in which the player's ship heads east with a chosen unit on board, and an idle enemy lies ahead.</summary>
sealed class Sortie : IDisposable
{
    const float OpenWater = -260, East = 90;

    /// <summary>Metres behind the player at which an idle ally keeps the match going if the player is sunk.</summary>
    const float AllyAstern = 50;

    readonly UnitItem _Unit;

    /// <param name="enemy">A frigate has no defence against aircraft; a cruiser has flak.</param>
    /// <param name="context">A test drive has no escorts, and ends with the player's ship.</param>
    public Sortie(
        string unitId, int framesASecond = 30, string enemy = "velnar", float distance = 170,
        FirstContext context = FirstContext.TeamBattle)
    {
        _Unit = ItemCatalogue.Shipped.Get<UnitItem>(unitId);
        Battle = new TestBattle(new StartOptions(context) { Map = Scenes.map_1_archipelago }, seed: 1, framesASecond,
            PlacedShip.Carrying(_Unit, -distance / 2, OpenWater, East),
            new PlacedShip(enemy, distance / 2, OpenWater, Team: 1),
            new PlacedShip("tarrick", -distance / 2 - AllyAstern, OpenWater));
        Ship = Battle.OwnShip;
        Battle.Get<AIService>().UnregisterPlayerAI(1);
        Battle.Get<AIService>().UnregisterPlayerAI(2);
        Battle.Wait(1);
    }

    public TestBattle Battle { get; }
    public World World => Battle.World;
    public Entity Ship { get; }
    public Entity Enemy => Battle.Ship(1);
    public Entity Controlled => World.First<LocalPlayerControlTag>();

    /// <summary>The living units of the chosen kind, in the order of their squadron.</summary>
    public List<Entity> Units
    {
        get
        {
            List<Entity> units = [];
            foreach (var pawn in World.Each<PawnTypeData, ItemIdData, GameEntityId>())
            {
                if (World.Get<ItemIdData>(pawn).ItemId.StartsWith(_Unit.MainItemId, StringComparison.Ordinal) && World.IsLiving(pawn))
                    units.Add(pawn);
            }

            return [.. units.OrderBy(IdOf)];
        }
    }

    public uint IdOf(Entity entity) => World.Get<GameEntityId>(entity).Id;

    public void TakeLauncherInHand()
    {
        var launcher = World.PartsOf(Ship).Where(World.Has<PawnLauncher>)
            .First(item => World.Get<ItemIdData>(item).ItemId.Contains(_Unit.MainItemId, StringComparison.Ordinal));
        World.CreateSelectedSocketGroupEntity(World.Get<SocketGroupId>(World.OwnerOf(launcher)).Id, IdOf(Ship));
        Battle.Wait(0.3);
    }

    /// <summary>Launches the unit; the player controls the leader when this returns.</summary>
    /// <param name="whileChanging">Runs once the squadron is out, while the player still controls the ship.</param>
    public void Launch(Action? whileChanging = null)
    {
        TakeLauncherInHand();
        Battle.Hold(Key.Space, 0.2);
        whileChanging?.Invoke();
        Battle.RunUntil(() => Units.Contains(Controlled), limitSeconds: 3);
    }

    public void WaitUntilAirborne() => Battle.RunUntil(() => !Units.Exists(World.IsEnabled<TakeOffData>), limitSeconds: 15);

    public void ReturnToShip()
    {
        Battle.Hold(Key.F1, 0.1);
        Battle.RunUntil(() => Controlled == Ship, limitSeconds: 3);
    }

    /// <summary>Turns the camera, as the mouse does.</summary>
    public void Look(float heading, float elevation = 0) =>
        Battle.Get<IActiveCameraArm>().ActiveCameraArm!.ApplyCameraData(Rotations.Euler(0, heading, 0).Forward(), elevation);

    public void Dispose() => Battle.Dispose();
}

using Quill.Composition;
using TamberLib.Remote.Matchmaking;
using Vantor.Entities;
using Zeph.Contexts;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Matchmaking;
using Zeph.Net;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;

namespace Zeph.Tests;

/// <summary>A ship that a test puts on the water, in metres east and north of the map's middle.</summary>
/// <param name="Name">Its name or id.</param>
public sealed record PlacedShip(string Name, float X, float Z, float Heading = 0, byte Team = 0)
{
    /// <summary>Changes what the ship carries, which is her default equipment at first.</summary>
    public Action<EquippedShip>? Refit { get; init; }

    /// <summary>The lowest ship that has a place for a unit, with that unit in it.</summary>
    public static PlacedShip Carrying(UnitItem unit, float x, float z, float heading)
    {
        var carrier = ShipRoster.ByRank.First(ship => ship.Slots.Any(slot => slot.SlotType == unit.Definition.EquipmentSlotType));
        return new PlacedShip(carrier.Id, x, z, heading) { Refit = ship => Fit(ship, unit) };
    }

    static void Fit(EquippedShip ship, UnitItem unit)
    {
        var slots = CompositionRoot.Container.Require<ShipSlotsEquipmentService>()
            .GetPawnStateByModelId(ship.ShipItemId, tryGetState: false).Select(place => place.Slot).ToList();
        string slotId = slots.First(slot => slot.SlotType == unit.Definition.EquipmentSlotType).Id;
        var items = ship.Equipment.EquipmentItems.Where(item => item.SlotId != slotId)
            .Append(new() { SlotId = slotId, ItemData = new() { ItemId = unit.Id, MergeTier = 1 } });
        ship.Equipment.EquipmentItems = [.. items.OrderBy(item => slots.FindIndex(slot => slot.Id == item.SlotId))];
    }
}

/// <summary>Puts chosen ships into a match that is starting, in place of the matchmaker's. Without any ships it changes nothing.</summary>
public sealed class StagedFleet(params PlacedShip[] fleet)
{
    public void BeforeTask(Quill.Tasks.Task task)
    {
        if (fleet.Length == 0)
            return;
        if (task is CreateOrJoinRoom)
            Enlist(CompositionRoot.Container.Require<MatchmakerMatchInfo>());
        else if (task is CheckLoadGameSceneTask)
            App.Current.Frame += PlaceShips;
    }

    /// <summary>
    /// The first ships are the humans', beginning with the room's creator. A player who joins takes the configuration of the room.
    /// </summary>
    void Enlist(MatchmakerMatchInfo match)
    {
        if (!match.LocalPlayerIsRoomCreator)
            return;
        var container = CompositionRoot.Container;
        string creator = container.Require<AccountInfoService>().PlayerId;
        var humans = match.Players.Where(player => !player.IsBot).Select(player => player.Id).OrderByDescending(id => id == creator).ToList();
        match.Players = [.. fleet.Select((placed, index) =>
        {
            var ship = container.Require<MatchmakerDataToolService>().GenerateDefaultShip(ShipRoster.Require(placed.Name).Id);
            placed.Refit?.Invoke(ship);
            bool isBot = index >= humans.Count;
            string id = isBot ? $"player {index}" : humans[index];
            return new MatchPlayerData { Id = id, Nickname = $"Captain {index}", IsBot = isBot, Team = placed.Team, Ships = [ship] };
        })];
    }

    /// <summary>Runs between the snapshot that requests the ships and the system that creates them.</summary>
    void PlaceShips()
    {
        var world = CompositionRoot.Container.Require<World>();
        foreach (var entity in world.Each<SpawnIntention>())
        {
            var request = world.Get<SpawnIntention>(entity);
            var placed = fleet[request.ShortPlayerId];
            request.SpawnPosition = new Vector3(placed.X, 0, placed.Z);
            request.SpawnRotation = Rotations.Euler(0, placed.Heading, 0);
            App.Current.Frame -= PlaceShips;
        }
    }
}

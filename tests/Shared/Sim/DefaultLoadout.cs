using Quill.Protocol;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Spawn requests for ships with their default equipment, for worlds without a battle configuration.</summary>
public static class DefaultLoadout
{
    /// <summary>The game id that <see cref="Of"/> gives to a player's ship.</summary>
    public static uint ShipId(byte shortPlayerId) => GameEntityIdExtension.GenerateGameEntityId(shortPlayerId, 0, 1, 0, 0);

    /// <summary>A request with the default item in every slot; the caller fills in the pose, the team and who steers.</summary>
    public static SpawnIntention Of(ShipItem ship, byte shortPlayerId)
    {
        var request = new SpawnIntention { ItemId = ship.Id, ShortPlayerId = shortPlayerId, GameId = ShipId(shortPlayerId) };
        byte guns = 0, launchers = 0;
        var sockets = ship.Slots.Index().SelectMany(slot => slot.Item.Sockets.Select(_ => slot));
        foreach (var (socketId, (groupId, slot)) in sockets.Index())
        {
            switch (ItemCatalogue.Shipped.Find(slot.DefaultItem ?? ""))
            {
                case WeaponItem weapon:
                    request.EquippedSockets.Add(new SocketSpawnData(
                        NextGun(), socketId, groupId, weapon.Id, 0, slot.OverrideSpawnItem, weapon.Id, EquippedSocketType.Weapon));
                    break;
                case AbilityItem ability:
                    request.EquippedAbilities.Add(new AbilitySpawnData(NextGun(), socketId, groupId, ability.Id));
                    break;
                case UnitItem { Stats.PawnType: not PawnType.Satellite } unit:
                    var (launched, type) = Launch(ship, slot, unit);
                    request.EquippedSockets.Add(new SocketSpawnData(NextLauncher(), socketId, groupId, launched, 0, null, unit.Id, type));
                    break;
            }
        }
        return request;

        uint NextGun() => GameEntityIdExtension.GenerateGameEntityId(shortPlayerId, 0, 1, ++guns, 0);

        uint NextLauncher() => GameEntityIdExtension.GenerateGameEntityId(shortPlayerId, ++launchers, 0, 0, 0);
    }

    /// <summary>
    /// The units that leave the deck: a landing party that cannot drive down a ramp is flown in by the ship's helicopter.
    /// </summary>
    static (string ItemId, EquippedSocketType Type) Launch(ShipItem ship, ShipSlot slot, UnitItem unit) => unit.Stats.PawnType switch
    {
        PawnType.Landing when slot.LandingType == LandingType.Straight => (unit.Id, EquippedSocketType.StraightLanding),
        PawnType.Landing => (ship.Stats.HelicopterLandingItemId, EquippedSocketType.Vehicle),
        _ => (unit.Id, EquippedSocketType.Vehicle),
    };
}

using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Services;
using Zeph.Items.Records;

namespace Zeph.Presentation;

/// <summary>
/// Gives each ship of a battle her own number, the same for everybody. The first of a type keeps the one that she has in port, and players
/// come before bots.
/// </summary>
public sealed class PennantService : ILoadableService
{
    /// <summary>The highest number, and the step to the next one to try. They share no divisor, so the steps reach all numbers.</summary>
    const int MaxPennant = 99, Step = 37;

    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly ShipConfigs _ShipConfigs = null!;

    readonly Dictionary<byte, int> _Pennants = [];

    public void Load()
    {
        var types = _ShipConfigs.Ships.Select(ship => (Player: ship.GameId.GetShortPlayerId(), Pennant: UsualOf(ship.ShipItemId)))
            .OrderBy(ship => _PlayerConfigs.Players[ship.Player].IsBot).ThenBy(ship => ship.Player).GroupBy(ship => ship.Pennant);
        HashSet<int> given = [];
        foreach (var (_, (player, usual)) in types.SelectMany(type => type.Index()).OrderBy(ship => ship.Index))
        {
            int pennant = usual;
            while (!given.Add(pennant))
                pennant = (pennant - 1 + Step) % MaxPennant + 1;
            _Pennants[player] = pennant;
        }
    }

    /// <summary>The pennant of a ship and of all that belongs to her; 0 for a ship that the battle does not list.</summary>
    public int PennantOf(uint gameId) => _Pennants.GetValueOrDefault(gameId.GetShortPlayerId());

    static int UsualOf(string ship) => (ItemCatalogue.Shipped.Find(ship) as ShipItem)?.Model.Pennant ?? 1;
}

using Zeph.Hud.Widgets;
using Zeph.Items.Records;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Hud.Results;

/// <summary>The ship that the player sailed, in the camouflage that she wore.</summary>
/// <param name="Fitted">Her equipment, by slot id.</param>
public readonly record struct ResultPlayerData(
    ShipItem Ship, float ItemRating, CamouflageItem? Camouflage = null, IReadOnlyDictionary<string, string>? Fitted = null);

/// <summary>The head of the personal result: the ship's picture, name, class and rank.</summary>
public sealed class ShipSummaryView
{
    readonly ShipPortrait _Portrait;
    readonly Text _Name, _Kind, _Rank;

    public ShipSummaryView(IElement parent)
    {
        var row = parent.Row(16).Grow();
        _Portrait = new ShipPortrait(row, 300, 104);
        var words = row.Column(2, along: Align.Center).Grow();
        _Name = words.Label("", TextStyle.WindowTitle).Shortened();
        _Kind = words.Label("", TextStyle.Label).Shortened();
        _Rank = words.Label("", TextStyle.Body, Palette.TextMid);
    }

    public void Setup(ResultPlayerData player)
    {
        const float WhiteInRarityNames = 0.25f;
        var ship = player.Ship;
        _Portrait.Show(player);
        _Name.Literal = HudKit.NameOfItem(ship.Id);
        _Kind.Says(ship.ClassKey());
        _Kind.Color = Color.Lerp(Palette.OfRarity($"{ship.Definition.Rarity}"), Color.White, WhiteInRarityNames);
        _Rank.Says("Game/Result/ShipRank", player.ItemRating);
    }
}

/*
 * Turns an escort unit into a ship shape, so that it can be built like any other ship. The unit's
 * form picks the mast's height, the blocks aft, the bow and whether a mine is mounted; its length,
 * width and livery are passed on.
 */
namespace Zeph.Models.Shapes;

/// <summary>An escort is a small ship, and comes from the same yard.</summary>
public static class EscortShape
{
    public static ShipShape Of(UnitShape escort)
    {
        // Serves as the freeboard and as the base of blocks and mount, so they stay on the deck
        // when it changes.
        const float Deck = 0.55f;
        ShipBlock wheelhouse = new(BlockKind.Wheelhouse, 0.1f, 0, 0.26f, 0.66f, Deck, 0.72f);
        // Starts at the wheelhouse's roof, 0.72 above the deck.
        ShipBlock mast = new(BlockKind.Mast, 0.05f, 0, 0.02f, 0.1f, Deck + 0.72f, escort.Form == UnitForm.ScoutBoat ? 1.4f : 0.9f);
        ShipBlock[] aft = escort.Form switch
        {
            UnitForm.Tender =>
                [new(BlockKind.Deckhouse, -0.12f, 0, 0.18f, 0.6f, Deck, 0.44f), new(BlockKind.Crane, -0.27f, 0, 0.17f, 0.1f, Deck, 1)],
            UnitForm.FireBoat => [new(BlockKind.Funnel, -0.12f, 0, 0.11f, 0.36f, Deck, 0.8f)],
            _ => [new(BlockKind.Deckhouse, -0.11f, 0, 0.16f, 0.5f, Deck, 0.42f)],
        };
        return new ShipShape
        {
            Style = ShipStyle.Frigate,
            Length = escort.Length,
            Beam = escort.Width,
            Draught = 0.4f,
            Freeboard = Deck,
            Bow = escort.Form == UnitForm.ScoutBoat ? BowForm.Inverted : BowForm.Raked,
            Stern = SternForm.Transom,
            Livery = escort.Livery,
            Pennant = 70 + (int)escort.Form,
            Blocks = [wheelhouse, mast, .. aft],
            Mounts = escort.Form == UnitForm.Minelayer ? [new(MountKind.NavalMine, -0.49f, 0, Deck, 180)] : [],
        };
    }
}

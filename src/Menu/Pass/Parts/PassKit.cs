/*
 * Holds stateless helpers that map a reward type to a colour and an icon and add painted
 * backgrounds to an element. The mappings send every type they do not name to a default.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.BattlePass;

namespace Zeph.Pass.Parts;

/// <summary>The small pieces that the screens of the pass and the path share.</summary>
static class PassKit
{
    const int Stripes = 9;
    const float StripeWidth = 70, StripePitch = 150;

    public static Color ColorOf(BattlePassRewardType type) => type switch
    {
        BattlePassRewardType.Premium => Palette.Paid,
        BattlePassRewardType.Elite => Palette.OfRarity(nameof(Rarity.Mythical)),
        _ => Palette.TextMid,
    };

    public static string IconOf(BattlePassRewardType type) => type == BattlePassRewardType.Free ? "pass" : "crown";

    /// <summary>Paints a background in the season's colour, which gets stronger to the right.</summary>
    public static void PaintSeason(this Shape ground, BattlePassPreviewConfig season)
    {
        ground.Color = Palette.Ink900;
        ground.BlendedTo(season.FirstColor, Blend.Right);
    }

    /// <summary>
    /// Each band is widened by the lean and moved by half of it, so the spacing stays 150 whatever
    /// the height.
    /// </summary>
    public static void RakedBands(this IElement parent, float height)
    {
        float lean = Metrics.Rake * height;
        var bands = parent.Box("bands").Stretch().Add(new Mask());
        for (int band = 0; band < Stripes; band++)
        {
            // The cast keeps the division fractional, so alpha falls from 0.055 at band 0 to about
            // 0.006 at band 8.
            var light = Palette.Line.WithAlpha(0.055f * (1 - (float)band / Stripes));
            bands.Plate(light, Contour.Raked(0)).BlendedTo(light.WithAlpha(light.A / 4))
                .At(Anchor.TopRight, band * StripePitch - lean / 2).Sized(StripeWidth + lean, height);
        }
    }

    /// <summary>
    /// Starts clear, so the caller has to give it a colour.
    /// </summary>
    public static Shape Glow(this IElement parent) => parent.Plate(Color.Clear).With(light => light.Blend = Blend.Glow);
}

/*
 * Draws a banner in the colours of the current season, which the constructor looks up by month.
 * Text stands on the left and a picture on the right; the owner fills in Line and calls ShowReward
 * afterwards.
 */
using Zeph.Pass.Parts;

namespace Zeph.Pass.Windows;

/// <summary>The head of a season's windows: its name and a line about it on the left, its best reward on the right.</summary>
public sealed class SeasonBanner : PassWidget
{
    const float MaxBannerHeight = 300;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly BattlePassPreviewConfigs _Seasons = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;

    readonly ItemPicture _Picture;

    public SeasonBanner(IElement parent) : base(parent)
    {
        var season = _Seasons.OfMonth(_Pass.CurrentSeasonMonth);
        this.Add(new Mask { Radius = Metrics.PanelCorner });
        this.Plate(Color.Clear).Stretch().PaintSeason(season);
        // Drawn for the tallest banner, 300, whatever height the owner gives; a taller banner
        // needs a larger constant.
        this.RakedBands(MaxBannerHeight);
        var stage = this.Box("stage").Stretch();
        // The stage starts at 45 per cent of the width, so glow and picture sit in the right part,
        // away from the text.
        stage.AnchorMin = new Vector2(0.45f, 0);
        stage.Glow().Sized(640, 480).Color = season.SecondColor.WithAlpha(0.6f);
        _Picture = _Icons.Picture(stage).Stretch(12);

        var lines = this.Column(10, across: Align.Start).At(Anchor.Left, 32).Sized(408, 0);
        lines.Label("", TextStyle.Headline).Says(_Pass.CurrentSeasonNameKey);
        Line = lines.Paragraph("", TextStyle.Row);
    }

    public Text Line { get; }

    public void ShowReward(string? itemId) => _Picture.Show(itemId);
}

using Vantor.Interface;

namespace Zeph.UI;

/// <summary>The icons and frames of the account's levels.</summary>
[ContentKind]
public sealed class ProfileRankIconConfig : DataAsset
{
    public static ProfileRankIconConfig Shipped => Resources.Require<ProfileRankIconConfig>("Config/ProfileRankIconConfig");

    /// <summary>How many levels share a frame.</summary>
    public int RankStep { get; init; } = 5;

    /// <summary>How many frames share a row of icons.</summary>
    public int RankGradeStep { get; init; } = 6;
    public required IReadOnlyList<string> Icons { get; init; }
    public required IReadOnlyList<Color> Frames { get; init; }

    /// <summary>Levels beyond the lists use their last entries.</summary>
    public (string Icon, Color Frame) Of(int level)
    {
        var (frame, step) = Math.DivRem(level - 1, RankStep);
        int icon = step + frame / RankGradeStep * RankStep;
        return (Icons[Math.Min(icon, Icons.Count - 1)], Frames[Math.Min(frame, Frames.Count - 1)]);
    }
}

/// <summary>The badge of an account's level.</summary>
public sealed class ProfileRankView : Widget
{
    public ProfileRankView(IElement parent, float size)
    {
        Frame = parent.Plate(Palette.Ink700, new Contour(Metrics.ButtonCorner, Cut: size / 5)).Sized(size).Named("rank");
        Frame.Add(this);
        Inner = Frame.Icon("", size * 0.62f);
    }

    public Shape Frame { get; }
    public Icon Inner { get; }

    public void SetLevel(int level)
    {
        if (level < 1)
            return;
        var (icon, color) = ProfileRankIconConfig.Shipped.Of(level);
        Inner.IconName = icon;
        Inner.Color = color;
        Frame.Color = Color.Lerp(Palette.Ink800, color, 0.26f);
        Frame.BlendedTo(Palette.Ink850).Bordered(color.WithAlpha(0.85f), 2);
    }
}

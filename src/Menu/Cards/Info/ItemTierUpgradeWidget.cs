namespace Zeph.Cards.Info;

/// <summary>What a merge does to a unit's tier and levels.</summary>
public sealed class ItemTierUpgradeWidget : Widget
{
    readonly List<Icon> _Stars = [];
    Text _MaxLevel = null!, _Level = null!;

    public IReadOnlyList<Icon> Stars => _Stars;

    public static ItemTierUpgradeWidget Build(IElement parent, int tiers)
    {
        var view = parent.Column(4).Named("tier").Add(new ItemTierUpgradeWidget());
        var stars = Line(view, "Menu/ItemInfo/Tier");
        view._Stars.AddRange(Enumerable.Range(0, tiers).Select(_ => stars.Icon("star", 24)));
        view._MaxLevel = Line(view, "Menu/ItemInfo/MaxLevel").Label("", TextStyle.Figure(18), Palette.TextMid);
        view._Level = Line(view, "ItemStatName/Level").Label("", TextStyle.Figure(18), Palette.TextMid);
        return view;
    }

    public void Setup(int currentTier, int newTier, int currentMaxLevel, int newMaxLevel, int currentLevel, int newLevel)
    {
        string verdict = newMaxLevel > currentMaxLevel ? "good" : "text-hi";
        _MaxLevel.Value = $"{currentMaxLevel} <color={verdict}>{$"{newMaxLevel}".AsNewValue()}";
        _Level.Value = newLevel == currentLevel ? $"{newLevel}" : $"{currentLevel} <color=text-hi>{$"{newLevel}".AsNewValue()}";
        foreach (var (index, star) in _Stars.Index())
        {
            star.Color = index switch
            {
                _ when index < currentTier => Palette.TextHi,
                _ when index < newTier => Palette.Good,
                _ => Palette.Ink600,
            };
        }
    }

    static RectTransform Line(IElement parent, string key)
    {
        var line = parent.Row(4).Sized(0, 30);
        line.Label("").Says(key).Grow();
        return line;
    }
}

namespace Zeph.Cards.Info;

/// <summary>What a merge does to a unit's tier and levels.</summary>
public sealed class ItemTierUpgradeWidget : Widget
{
    readonly List<Icon> _Stars = [];
    readonly Text _MaxLevel, _Level;

    public ItemTierUpgradeWidget(IElement parent, int tiers)
    {
        parent.Column(4).Named("tier").Add(this);
        var stars = Line(this, "Menu/ItemInfo/Tier");
        _Stars.AddRange(Enumerable.Range(0, tiers).Select(_ => stars.Icon("star", 24)));
        _MaxLevel = Line(this, "Menu/ItemInfo/MaxLevel").Label("", TextStyle.Figure(18), Palette.TextMid);
        _Level = Line(this, "ItemStatName/Level").Label("", TextStyle.Figure(18), Palette.TextMid);
    }

    public IReadOnlyList<Icon> Stars => _Stars;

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

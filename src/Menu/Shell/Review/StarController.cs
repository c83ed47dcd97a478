/*
 * Shows the stars as buttons and holds the chosen rating. Clicks and the owner both go through
 * SetRate, which stores the rating, repaints the stars and only then raises OnChangeRate, so a
 * listener finds everything up to date.
 */
namespace Zeph.Shell.Review;

/// <summary>A row of five stars; a click on one lights it and all before it.</summary>
public sealed class StarController : Widget
{
    public const int MaxStars = 5;

    const float StarSize = 64;

    public StarController(IElement parent)
    {
        parent.Row(12, new Insets(0, 12), Align.Center).Add(this);
        // Rates start at 1 and indexes at 0, so the star for rate 3 is Stars[2].
        for (int rate = 1; rate <= MaxStars; rate++)
            AddStar(rate);
    }

    public event Action? OnChangeRate;

    public List<Button> Stars { get; } = [];

    /// <summary>0 while none is chosen.</summary>
    public int CurrentRate { get; private set; }

    public void SetRate(int rate)
    {
        CurrentRate = rate;
        foreach (var (index, star) in Stars.Index())
        {
            // A rate of 3 lights the indexes 0, 1 and 2; a rate of 0 lights none.
            star.Symbol!.IconName = index < rate ? "star" : "star_outline";
            star.Symbol.Color = index < rate ? Palette.Warn : Palette.TextMid;
        }

        // Raised even when the rate stays the same, which lets SetRate(0) bring listeners to their
        // starting state.
        OnChangeRate.RaiseEach();
    }

    void AddStar(int rate)
    {
        var place = this.Box("star " + rate).Sized(StarSize);
        var symbol = place.Icon("star_outline", StarSize, Palette.TextMid);
        var star = place.Add(new Button { Symbol = symbol });
        star.Look = state => symbol.Transform.LocalScale = new Vector3(1 + 0.12f * state.Hover);
        star.Clicked += () => SetRate(rate);
        Stars.Add(star);
    }
}

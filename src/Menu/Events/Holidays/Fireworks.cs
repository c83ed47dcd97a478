/*
 * Waits in OnFrame until the game clock reaches _NextAt, then sets the next time and plays one
 * tinted burst at a random spot and height around Middle.
 */
using Quill.Rendering.Effects;
using Zeph.Models.Holidays;
using Zeph.Models.Land;
using Zeph.Rendering.Effects;

namespace Zeph.Events.Holidays;

/// <summary>Lets rockets burst over a harbour in a holiday's colours.</summary>
public sealed class Fireworks : Component
{
    const string Effect = "Firework";
    const float HalfWidth = 45, MinHeight = 24, MaxHeight = 38;

    double _NextAt;

    public required VisualEffectService Effects { get; init; }
    public required HarbourDecoration Decoration { get; init; }
    public required MapPlace Middle { get; init; }

    protected override void OnFrame()
    {
        // A FireworksEvery of 0 or less turns the show off. _NextAt starts at 0, so the first
        // burst does not wait.
        if (Decoration.FireworksEvery <= 0 || App.Clock.GameTime < _NextAt)
            return;
        ref var dice = ref SeededRandom.Looks;
        // With FireworksEvery 5 the next burst comes 2 to 7 later, so the rhythm stays uneven.
        _NextAt = App.Clock.GameTime + Decoration.FireworksEvery * dice.Range(0.4f, 1.4f);

        var place = Middle.Moved(new Vector2(dice.Range(-HalfWidth, HalfWidth), dice.Range(10f, 50f))).Place;
        var burst = Effects.GetEffect(Effect);
        var color = Color.From(dice.Pick(Decoration.Colors));
        var layers = burst.Object.Require<EffectLayers>();
        foreach (string layer in (ReadOnlySpan<string>)["Stars", "Flash"])
            layers[layer].Tint = color;
        burst.PlayAt(place.AtHeight(dice.Range(MinHeight, MaxHeight)), dice.Range(0.8f, 1.3f));
    }
}

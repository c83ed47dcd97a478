using Zeph.UI;

namespace Zeph.Markers;

/// <summary>A distance as the player reads it. The text is rewritten only when a digit, the unit or the language changes.</summary>
sealed class DistanceText
{
    (int Hundredths, (bool, string) Style) _Written = (-1, default);
    string _Text = "";

    public string Of(float metres, DistanceService distances)
    {
        var shown = (Maths.RoundToInt(100 * distances.GetShownDistance(metres)), distances.Style);
        if (shown != _Written)
            _Text = distances.GetDistanceText(metres);
        _Written = shown;
        return _Text;
    }
}

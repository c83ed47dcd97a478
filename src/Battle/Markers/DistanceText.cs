using Zeph.UI;

namespace Zeph.Markers;

/// <summary>A distance as the player reads it, written anew only when a digit or the unit changes.</summary>
sealed class DistanceText
{
    (int Hundredths, bool IsMiles) _Written = (-1, false);
    string _Text = "";

    public string Of(float metres, DistanceService distances)
    {
        var shown = (Maths.RoundToInt(100 * distances.GetShownDistance(metres)), distances.UsesMiles);
        if (shown != _Written)
            _Text = distances.GetDistanceText(metres);
        _Written = shown;
        return _Text;
    }
}

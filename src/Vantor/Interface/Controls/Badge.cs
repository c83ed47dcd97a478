namespace Vantor.Interface;

/// <summary>The red mark for something new: a dot or a number.</summary>
public sealed class Badge : Widget
{
    const int MaxShown = 99;

    public required Text Number { get; init; }

    /// <summary>0 hides the badge; null shows a dot.</summary>
    public int? Count
    {
        get;
        set
        {
            field = value;
            Number.Literal = value > MaxShown ? $"{MaxShown}+" : $"{value}";
            RectTransform.OwnSize = value is null ? new Vector2(16) : new Vector2(value < 10 ? 26 : 0, 26);
            Object.Active = value is null or > 0;
        }
    }
}

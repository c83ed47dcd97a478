using Vantor.Interface;

namespace Zeph.UI.Helpers;

/// <summary>Lifts its object over the windows, as the money that the window in front asks for.</summary>
public sealed class HighlightUIController : Widget
{
    public const int Order = 1000;

    int? _OrderBefore;

    public bool Highlight
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;

            // A canvas without an order changes nothing, so it can stay for the next time.
            var canvas = Object.GetOrAdd<Canvas>();
            if (value)
                _OrderBefore = canvas.Order;
            canvas.Order = value ? Order : _OrderBefore;
        }
    }
}

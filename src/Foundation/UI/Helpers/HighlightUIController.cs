using Vantor.Interface;

namespace Zeph.UI.Helpers;

/// <summary>Raises its object above the windows, such as the money needed for the window in front.</summary>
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

            // A canvas without an order has no effect, so it can stay for the next time.
            var canvas = Object.GetOrAdd<Canvas>();
            if (value)
                _OrderBefore = canvas.Order;
            canvas.Order = value ? Order : _OrderBefore;
        }
    }
}

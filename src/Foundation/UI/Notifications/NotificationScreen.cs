using Vantor.Interface;

namespace Zeph.UI.Notifications;

/// <summary>Where toasts appear: at the top, in the middle. It lets the pointer through.</summary>
public sealed class NotificationScreen : Widget
{
    const float TopMargin = 24;

    public required RectTransform NotificationRoot { get; init; }

    /// <summary>Where toasts stand while no screen has asked for another place.</summary>
    public Vector3 OriginPosition => new(RectTransform.WorldRect.Center.X, NotificationRoot.Position.Y, 0);

    /// <summary>Pixels to the right of the origin, to which the toasts glide.</summary>
    public float Offset { get; set; }

    protected override void OnFrame()
    {
        var place = NotificationRoot.AnchoredPosition;
        NotificationRoot.AnchoredPosition = place with { X = Motion.Chase(place.X, Offset / Transform.LossyScale.X, FrameSeconds) };
    }

    [Template("Prefabs/UI/Notifications/NotificationCanvas")]
    static SceneObject Build()
    {
        var screen = Ui.Screen("NotificationCanvas", ScreenOrder.Toasts);
        screen.TakesPointer = false;
        return screen.Add(new NotificationScreen { NotificationRoot = screen.Box("toasts").At(Anchor.Top, 0, TopMargin) }).Object;
    }
}

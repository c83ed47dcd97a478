using Vantor.Interface;

namespace Zeph.UI.Notifications;

/// <summary>The area for toasts, at the top centre. It does not block the pointer.</summary>
public sealed class NotificationScreen : Widget
{
    const float TopMargin = 24;

    public required RectTransform NotificationRoot { get; init; }

    /// <summary>The position of toasts unless a screen has requested another one.</summary>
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

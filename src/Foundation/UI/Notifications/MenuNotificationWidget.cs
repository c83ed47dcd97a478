using System.Collections;
using Vantor.Interface;

namespace Zeph.UI.Notifications;

public enum MenuNotificationIconType { None, Info, Success, Fail }

/// <param name="Message">Shown unchanged, so it must already be translated.</param>
public readonly record struct MenuNotificationDescriptor(
    string Message, MenuNotificationIconType IconType = MenuNotificationIconType.Success) : INotificationDescriptor
{
    public string WidgetType => nameof(MenuNotificationWidget);
}

/// <summary>A toast: it slides in from the top, stays, and slides out again, all in real time.</summary>
public sealed class MenuNotificationWidget : BaseNotificationWidget<MenuNotificationDescriptor>
{
    const float Width = 520, MinHeight = 68, Travel = 24;

    public required Shape Plate { get; init; }
    public required CanvasGroup Group { get; init; }
    public required Shape Disc { get; init; }
    public required Icon Symbol { get; init; }
    public required Text Text { get; init; }

    public override void Play(MenuNotificationDescriptor descriptor, Component host)
    {
        var (icon, tint) = descriptor.IconType switch
        {
            MenuNotificationIconType.Success => ("check", Palette.Good),
            MenuNotificationIconType.Fail => ("warning", Palette.Bad),
            _ => ("info", Palette.Info),
        };
        Text.Value = descriptor.Message;
        Symbol.IconName = icon;
        Symbol.Color = tint;
        Disc.Shown(descriptor.IconType != MenuNotificationIconType.None).Color = tint.WithAlpha(0.2f);
        Plate.Bordered(tint.WithAlpha(0.6f));
        host.Start(ComeAndGo());
    }

    [Template("Prefabs/UI/Notifications/MenuNotificationWidget")]
    static SceneObject Build()
    {
        var root = Ui.Root(nameof(MenuNotificationWidget));
        var plate = root.Plate(Palette.Ink800, Metrics.PanelCorner).BlendedTo(Palette.Ink900).Shadowed(Shadow.Menu)
            .At(Anchor.Top).Sized(Width, 0).AsRow(14, new Insets(18, 12));
        plate.Add(new LayoutElement { MinHeight = MinHeight });
        var disc = plate.Disc(Color.Clear, 40);
        return root.Add(new MenuNotificationWidget
        {
            Plate = plate,
            Group = root.Add(new CanvasGroup { Alpha = 0 }),
            Disc = disc,
            Symbol = disc.Icon("info", 22),
            Text = plate.Paragraph("", TextStyle.Row, Palette.TextHi).Grow(),
        }).Object;
    }

    IEnumerator ComeAndGo()
    {
        yield return Motion.Over(Motion.ToastIn, share => ApplyPresence(Motion.EaseOut(share)));
        yield return Wait.RealSeconds(Motion.ToastStay);
        OnReleasedMainPlace?.Invoke(this);
        yield return Motion.Over(Motion.ToastOut, share => ApplyPresence(1 - Motion.EaseIn(share)));
        OnComplete?.Invoke(this);
    }

    void ApplyPresence(float presence)
    {
        Group.Alpha = presence;
        Plate.RectTransform.AnchoredPosition = new Vector2(0, Travel * (1 - presence));
    }
}

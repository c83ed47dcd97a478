using Quill.Toolbox;
using TamberLib.Online.Backend;
using Vantor.Interface;
using Zeph.UI;

namespace TamberLib.UI.Library;

/// <summary>The dialog for the backend's messages about a ban, a broken session or maintenance. Hidden boxes are reused.</summary>
public sealed class GenericMessageBoxScreen : Widget, IPressHandler
{
    /// <summary>The template for boxes with the player's id: the usual one has a line for it.</summary>
    public const string DefaultPrefabPlayerIdOverride = GenericMessageBoxDef.DefaultPrefabName;

    GenericMessageBoxDef _Message = new();
    Routine? _Inversion;
    BoxKeys _Keys = null!;

    /// <summary>Raised when a press or <see cref="Close"/> has closed the box.</summary>
    public event Action? OnClose;

    /// <summary>Raised when the box has disappeared for any reason.</summary>
    public event Action<GenericMessageBoxScreen>? OnHide;

    public bool IsAutoHide { get; set; } = true;

    static Gui Gui => ContainerHolder.Container.Require<Gui>();
    IMessageBoxView View => field ??= Object.Require<IMessageBoxView>();

    /// <summary>Logs errors and returns null when its template is missing.</summary>
    public static GenericMessageBoxScreen? Show(GenericMessageBoxDef message)
    {
        var box = Gui.Show<GenericMessageBoxScreen>(GuiScreenType.Dialog, message.Prefab);
        if (box is null)
            Log.Error("Screen is null!!!");
        box?.Setup(message);
        return box;
    }

    /// <summary>A box that stays, whatever is pressed.</summary>
    [UnusedByGame]
    public static GenericMessageBoxScreen? ShowError(GenericMessageBoxDef message) =>
        Show(message with { AutoHide = false, ShowIdentity = false });

    public void Setup(GenericMessageBoxDef message)
    {
        _Message = message;
        SetAutoHide(message.AutoHide);
        View.UpdateView(message, message.ShowIdentity ? IdentityOfPlayer() : null);
    }

    [UnusedByGame]
    public void SetComplexCaption(string format, params object?[] arguments) => View.Caption = string.Format(format, arguments);

    [UnusedByGame]
    public void SetComplexDescription(string format, params object?[] arguments) => View.Description = string.Format(format, arguments);

    /// <param name="delayToInvert">If above 0, the value is inverted after this many real seconds.</param>
    public void SetAutoHide(bool autoHide, float delayToInvert = 0)
    {
        IsAutoHide = autoHide;
        this.StopFiberSafe(ref _Inversion);
        if (delayToInvert > 0)
            _Inversion = this.DelayedAction(delayToInvert, () => IsAutoHide = !IsAutoHide, realtime: true);
    }

    /// <summary>Destroys the box, unless it is one that stays.</summary>
    [UnusedByGame]
    public void Close()
    {
        if (!IsAutoHide)
            return;
        Gui.Close(Object);
        OnClose.RaiseEach();
    }

    public void OnPressA() => Answer(_Message.ButtonAAction);

    public void OnPressB() => Answer(_Message.ButtonBAction);

    public void OnPointerDown(PointerEvent pointer)
    {
        if (_Message.TapAnywhereAction is { } action)
            Answer(action);
    }

    protected override void OnDisabled() => OnHide.RaiseEach(this);

    static string? IdentityOfPlayer() => ContainerHolder.Container.Resolve<IPlayerIdProvider>() switch
    {
        { ShortId: > 0 and var shortId } => shortId.ToString(),
        { PlayerId: var id } when id != Guid.Empty => id.ToString(),
        _ => null,
    };

    [Template(Gui.Folder + GenericMessageBoxDef.DefaultPrefabName)]
    static SceneObject Build()
    {
        var root = Ui.Root(GenericMessageBoxDef.DefaultPrefabName).Stretch().CatchingPointer();
        var view = new GenericMessageBoxView(root);
        var box = root.Add(new GenericMessageBoxScreen { _Keys = root.Add(new BoxKeys()) });
        view.ButtonA.Clicked += box.OnPressA;
        view.ButtonB.Clicked += box.OnPressB;
        return root.Object;
    }

    void Answer(Action? action)
    {
        if (!_Keys.TryAcceptPress())
            return;
        if (IsAutoHide)
        {
            Gui.Hide(Object);
            OnClose.RaiseEach();
        }

        action?.Invoke();
    }
}

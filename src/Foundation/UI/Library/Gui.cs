/*
 * Keeps one list of created screens and derives from it what is visible, what is on top and which
 * canvas holds it. Show finds or creates a record, hides the previous screen if the new one fills
 * the window, gives the record a new serial number, enters it in the history and announces it.
 * Hide and Close announce first and deactivate afterwards. All three then run SortScreens, which
 * orders the list and the scene objects alike. The history is a separate list, and GoBack shows
 * its entries again by name.
 */
using Vantor.Interface;
using Zeph.UI;

namespace TamberLib.UI.Library;

/// <summary>
/// The screens of the backend's own messages, which must work in any state of the game's windows. Each is created from a template in
/// "Screens" and is kept when hidden. The newest dialog is on a second canvas, above a shade.
/// </summary>
public sealed class Gui : Component
{
    public const string Folder = "Screens/";

    /// <summary>Over the loading screen, since a login can fail.</summary>
    const int MainOrder = ScreenOrder.Cover + 100, PopUpOrder = MainOrder + 10;

    /// <summary>
    /// SortScreens keeps this in order from back to front, and the lookups for the top screen rely
    /// on that by taking the last match.
    /// </summary>
    readonly List<GuiScreenData> _Screens = [];

    /// <summary>The screens to return to, newest last.</summary>
    readonly List<GuiScreenData> _Stack = [];
    readonly HashSet<Type> _DontStack = [];
    GuiScreenData? _FocusedScreen;
    int _SerialNumberCounter;

    /// <summary>Passes the previous screen, if there was one, and the new one.</summary>
    public event Action<Component?, Component>? OnChangeScreen;
    public event Action<SceneObject, ScreenEvent>? OnScreenEvent;

    /// <summary>The names of screens from which the player cannot go back.</summary>
    public HashSet<string> RootScreens { get; } = [];

    /// <summary>The names of the screens that <see cref="ClearSemiBattleScreenIfExists"/> removes from the history.</summary>
    public HashSet<string> SemiBattleScreens { get; } = [];

    public Canvas Canvas => field ??= Ui.Screen("TamberLib.Canvas", MainOrder, Object);
    public Canvas PopUpCanvas => field ??= Ui.Screen("TamberLib.PopUpCanvas", PopUpOrder, Object);
    public CanvasGroupFader PopUpBackgroundInstance =>
        field ??= Canvas.Shade().Shown(false).Add(new CanvasGroupFader { SmoothTime = Motion.WindowIn });

    public Component? TopScreen => Shown.LastOrDefault(screen => screen.Type.FillsTheWindow)?.Screen;
    public Component? TopDialog => TopScreenOfType(GuiScreenType.Dialog);
    public Component? TopOverlay => TopScreenOfType(GuiScreenType.Overlay);
    public bool IsLoading => TopScreenOfType(GuiScreenType.Loading) is not null;
    public bool AnyVisibleDialog => TopDialog is not null;

    IEnumerable<GuiScreenData> Shown => _Screens.Where(screen => screen.Screen.IsAlive() && screen.SceneObject.Active);

    public Component? TopScreenOfType(GuiScreenType type) => Shown.LastOrDefault(screen => screen.Type == type)?.Screen;

    /// <summary>Logs an error and returns null when there is no such template.</summary>
    /// <param name="name">The name of the template; by default that of the class.</param>
    public T? Show<T>(GuiScreenType? type = null, string? name = null, bool preload = false) where T : Component =>
        (T?)Show(name ?? typeof(T).Name, typeof(T), type ?? GuiScreenType.Screen, preload);

    /// <summary>
    /// Takes the first match, which is the rearmost one when several screens share a name, and may
    /// return a hidden screen.
    /// </summary>
    public T? Get<T>(string? name = null) where T : Component => Find(name ?? typeof(T).Name)?.Screen as T;

    [UnusedByGame]
    public bool IsScreenActive<T>() where T : Component => Get<T>()?.Object.Active == true;

    [UnusedByGame]
    public void Hide<T>(bool preload = false) where T : Component => Hide(Get<T>()?.Object, preload);

    public void Hide(SceneObject? screen, bool preload = false)
    {
        if (screen is null)
            return;
        // The handler runs while the object is still active. The record stays in the list, so a
        // later Show can use the object again.
        Announce(screen, preload ? ScreenEvent.HidePreload : ScreenEvent.Hide);
        screen.Active = false;
        SortScreens();
    }

    public void Close<T>() where T : Component => Close(Get<T>()?.Object);

    public void Close(SceneObject? screen)
    {
        // Objects that are not in the list are left alone. The record goes first, so listeners to
        // the event no longer find the screen here; its history entries stay.
        if (screen is null || _Screens.RemoveAll(each => each.SceneObject == screen) == 0)
            return;
        Announce(screen, ScreenEvent.Close);
        screen.Active = false;
        screen.Destroy();
        SortScreens();
    }

    /// <summary>Draws a screen over all others of its canvas, and shows it if it has never been shown.</summary>
    [UnusedByGame]
    public void FocusScreen<T>() where T : Component
    {
        var screen = Get<T>() ?? Show<T>();
        _FocusedScreen = _Screens.Find(each => each.Screen == screen);
        SortScreens();
    }

    [UnusedByGame]
    public void ResetFocusScreen()
    {
        _FocusedScreen = null;
        SortScreens();
    }

    [UnusedByGame]
    public void GoBack()
    {
        if (_Stack is not [.., var previous, var current])
            return;
        if (current.Screen is IBackButtonOverride own)
        {
            own.OnBackButtonPressed();
            return;
        }

        // Show enters the previous screen a second time and DropRepeat removes that entry: [A, B]
        // becomes [A], then [A, A], then [A].
        _Stack.RemoveAt(_Stack.Count - 1);
        Show(previous.Name, previous.Screen.GetType(), previous.Type, preload: false);
    }

    [UnusedByGame]
    public string GetPreviousScreen() => _Stack is [.., var previous, _] ? previous.Name : "";

    [UnusedByGame]
    public void ClearStack() => _Stack.Clear();

    [UnusedByGame]
    public void ClearSemiBattleScreenIfExists()
    {
        _Stack.RemoveAll(screen => SemiBattleScreens.Contains(screen.Name));
        // Taking B out of [A, B, A] leaves two equal neighbours, and going back would lead to the
        // same screen.
        DropRepeat();
    }

    /// <summary>Keeps the screens of a class out of the history.</summary>
    [UnusedByGame]
    public void Ignore(Type screenClass) => _DontStack.Add(screenClass);

    internal static Component? Create(string name, Type screenClass, IElement canvas)
    {
        if (Templates.Find(Folder + name) is not { } template)
        {
            Log.Error("Cannot find screen " + name);
            return null;
        }

        var screen = template.Instantiate(canvas.RectTransform.Object);
        screen.Name = name;
        return screen.Components.First(screenClass.IsInstanceOfType);
    }

    /// <summary>Shades everything on the main canvas.</summary>
    internal void Dim(bool dimmed)
    {
        PopUpBackgroundInstance.SetActive(dimmed);
        // The last index is above the screens of the main canvas, so this has to follow their
        // placement. Index 0 puts the shade behind them while it fades out.
        PopUpBackgroundInstance.Object.SiblingIndex = dimmed ? Canvas.Object.Children.Count - 1 : 0;
    }

    static void PutLast(SceneObject screen, Canvas canvas)
    {
        if (screen.Parent != canvas.Object)
            screen.SetParent(canvas.Object);
        screen.SiblingIndex = canvas.Object.Children.Count - 1;
    }

    GuiScreenData? Find(string name, bool hiddenOnly = false) =>
        _Screens.Find(screen => screen.Name == name && screen.Screen.IsAlive() && !(hiddenOnly && screen.SceneObject.Active));

    Component? Show(string name, Type screenClass, GuiScreenType type, bool preload)
    {
        // Read before a record is added or activated, since the new screen could otherwise count
        // as the previous one.
        var previous = TopScreen;
        // A class that is already on top gets no new event, serial number or history entry.
        if (type == GuiScreenType.Screen && previous?.GetType() == screenClass)
            return previous;
        // Types that allow duplicates reuse only a hidden instance, so a second box gets its own
        // object while the first is visible. Other types bring the existing one forward.
        if ((Find(name, hiddenOnly: type.AllowDuplicates) ?? Add(name, screenClass)) is not { } record)
            return null;
        if (type.FillsTheWindow)
            Hide(previous?.Object, preload);

        record.Type = type;
        // A reused screen gets a new number too, and so rises above those of equal order shown
        // earlier.
        record.SerialNumber = ++_SerialNumberCounter;
        record.SceneObject.Active = true;
        AddToStack(record);
        Announce(record.SceneObject, preload ? ScreenEvent.ShowPreload : ScreenEvent.Show);
        SortScreens();
        if (type.FillsTheWindow)
            OnChangeScreen?.Invoke(previous, record.Screen);
        return record.Screen;
    }

    GuiScreenData? Add(string name, Type screenClass)
    {
        if (Create(name, screenClass, Canvas) is not { } screen)
            return null;
        _Screens.Add(new GuiScreenData(name, screen));
        return _Screens[^1];
    }

    void AddToStack(GuiScreenData record)
    {
        if (!record.Type.Stackable || _DontStack.Contains(record.Screen.GetType()))
            return;
        // Nothing stays below a root screen, so GoBack finds no entry to return to.
        if (RootScreens.Contains(record.Name))
            _Stack.Clear();
        _Stack.Add(record);
        DropRepeat();
    }

    void DropRepeat()
    {
        // Looks only at the last two names: [A, B, B] becomes [A, B], while [A, B, A] stays.
        if (_Stack is [.., var before, var newest] && before.Name == newest.Name)
            _Stack.RemoveAt(_Stack.Count - 1);
    }

    void Announce(SceneObject screen, ScreenEvent what)
    {
        screen.Get<IScreen>()?.OnScreenEvent(what);
        OnScreenEvent?.Invoke(screen, what);
    }

    void SortScreens()
    {
        // Tuples compare from left to right: focus beats type order, and type order beats the
        // serial number.
        _Screens.Sort((first, second) => Rank(first).CompareTo(Rank(second)));
        var dialog = TopDialog;
        var tooltip = dialog is null ? null : TopScreenOfType(GuiScreenType.Tooltip);
        // Each PutLast lands above the one before, so the drawing order follows the list. Of two
        // dialogs, the top one goes to the pop-up canvas and the other stays under the shade until
        // a later sort finds it on top. The top tooltip moves up only with a dialog, as the shade
        // would cover it.
        foreach (var screen in Shown)
            PutLast(screen.SceneObject, screen.Screen == dialog || screen.Screen == tooltip ? PopUpCanvas : Canvas);
        Dim(dialog is not null);

        (bool, int, int) Rank(GuiScreenData screen) => (screen == _FocusedScreen, screen.Type.Order, screen.SerialNumber);
    }
}

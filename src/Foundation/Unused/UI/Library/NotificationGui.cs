namespace TamberLib.UI.Library;

/// <summary>Shows notices over the shade of <see cref="Gui"/>, one at a time: all of one class before those of the next.</summary>
[UnusedByGame(Instead = "GlobalNotificationService")]
public sealed class NotificationGui : Component
{
    readonly OrderedDictionary<Type, Queue<Component>> _Waiting = [];

    public Component? ActiveScreen { get; private set; }

    Gui Gui => field ??= ContainerHolder.Container.Require<Gui>();

    /// <summary>The new screen can be filled at once, even if it has to wait. Null when its class has no template.</summary>
    public T? Show<T>() where T : Component
    {
        if (Gui.Create(typeof(T).Name, typeof(T), Gui.PopUpCanvas) is not T screen)
            return null;
        screen.Object.Active = false;
        _Waiting.TryAdd(typeof(T), []);
        _Waiting[typeof(T)].Enqueue(screen);
        ShowNext();
        return screen;
    }

    public void Close(Component screen)
    {
        if (ActiveScreen == screen)
            ActiveScreen = null;
        screen.Object.DestroyNow();
        ShowNext();
    }

    /// <summary>The waiting screens in order, followed by the current one.</summary>
    public List<T> GetQueued<T>() where T : Component =>
        [.. (_Waiting.GetValueOrDefault(typeof(T)) ?? []).Append(ActiveScreen).OfType<T>().Where(screen => screen.IsAlive())];

    void ShowNext()
    {
        while (!ActiveScreen.IsAlive() && _Waiting.Count > 0)
        {
            if (_Waiting.GetAt(0).Value.TryDequeue(out var next))
                ActiveScreen = next.IfAlive();
            else
                _Waiting.RemoveAt(0);
        }

        ActiveScreen.IfAlive()?.Object.Active = true;
        Gui.Dim(ActiveScreen.IsAlive() || Gui.AnyVisibleDialog);
    }
}

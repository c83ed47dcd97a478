/*
 * Shows one UI state at a time, each state being a list of panel classes. Load fills the lookups
 * from States and the scene's PanelSettings, so it must run before any switch. SwitchToState and
 * BackToPreviousState both end in Switch, which hides the old panels, shows the new ones, moves
 * the focus, runs the callbacks and fires a signal. The history changes only when a switch asks to
 * save it or a step back takes its last entry.
 */
using Quill.Services;
using Quill.Signals;
using Vantor.Interface;
using Zeph.Signals;

namespace Zeph.UI;

/// <summary>Owns the screens of a scene and switches between them, with a history for the way back.</summary>
public abstract class UIPanelService : ILoadableService, IUnloadableService
{
    /// <summary>Above the scene's own canvases.</summary>
    const int SortingOrderOffset = 2;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PanelSettings? _PanelSettings;

    readonly Dictionary<Type, UIState> _StateDict = [];
    readonly Dictionary<Type, UIPanel> _PanelDict = [];
    readonly List<Callback> _StateCallbacks = [];

    /// <summary>The control that last led away from each screen.</summary>
    readonly Dictionary<Type, Selectable?> _Exits = [];

    public enum CallbackType { Enter, Exit }

    public abstract IReadOnlyList<UIState> States { get; }

    /// <summary>Null before the first switch.</summary>
    public UIState? CurrentState { get; private set; }

    /// <summary>While true, panels ignore their shortcuts because a lesson is running.</summary>
    public bool ShortcutsLocked { get; set; }

    /// <summary>Oldest first.</summary>
    protected List<Type> StateHistory { get; } = [];

    public void Load()
    {
        foreach (var state in States)
            _StateDict.Add(state.GetType(), state);
        // Without PanelSettings there are no panels to register. The key is the panel's class, so
        // a second panel of the same class makes Add throw.
        foreach (var panel in _PanelSettings?.Panels ?? [])
        {
            panel.SetActive(false, immediate: true);
            _PanelDict.Add(panel.GetType(), panel);
            panel.Attach();
        }
    }

    public void Unload()
    {
        _StateCallbacks.Clear();
        foreach (var panel in _PanelDict.Values)
            panel.Disconnect();
    }

    public bool IsCurrentState<TState>() where TState : UIState => CurrentState?.GetType() == typeof(TState);

    public void SwitchToState<TState>(bool needSaveHistory) where TState : UIState =>
        SwitchToState(typeof(TState), needSaveHistory, removeHistoryCycles: true);

    /// <summary>Switching to the current state works like any other switch.</summary>
    public void SwitchToState(Type stateType, bool needSaveHistory, bool removeHistoryCycles) =>
        Switch(stateType, needSaveHistory, removeHistoryCycles, wayBack: null);

    public virtual void BackToPreviousState()
    {
        if (StateHistory is not [.., var previous])
            return;
        StateHistory.RemoveAt(StateHistory.Count - 1);
        // The state being left is not saved, or the next step back would return to it.
        Switch(previous, needSaveHistory: false, removeHistoryCycles: false, _Exits.GetValueOrDefault(previous));
    }

    /// <summary>Returns the key for removing the callback.</summary>
    public object AddCallbackToState<TState>(CallbackType callbackType, Action action) where TState : UIState =>
        AddCallbackToState(typeof(TState), callbackType, action);

    /// <inheritdoc cref="AddCallbackToState{TState}"/>
    public object AddCallbackToState(Type stateType, CallbackType callbackType, Action action)
    {
        _StateCallbacks.Add(new Callback(stateType, callbackType, action));
        return _StateCallbacks[^1];
    }

    public List<object> AddAllCallbacksToState(CallbackType callbackType, Action<UIState> action) =>
        [.. States.Select(state => AddCallbackToState(state.GetType(), callbackType, () => action(state)))];

    /// <summary>
    /// Compares references because Callback is a record: two registrations with equal contents are
    /// equal by value, and removing one would remove both.
    /// </summary>
    public void RemoveCallbackToState(object key) => _StateCallbacks.RemoveAll(callback => ReferenceEquals(callback, key));

    void Switch(Type stateType, bool needSaveHistory, bool removeHistoryCycles, Selectable? wayBack)
    {
        // An unknown state is refused before the current one is touched.
        if (!_StateDict.TryGetValue(stateType, out var next))
        {
            Log.Error($"Dont have UI state {stateType.FullName}");
            return;
        }

        var old = CurrentState;
        var focus = App.Current.Interface.Focus;
        if (old is not null)
        {
            // Stored under the class of the state being left, where BackToPreviousState looks it
            // up.
            _Exits[old.GetType()] = focus.Selected;
            SetStateStatus(old, isActive: false);
            if (needSaveHistory)
                Remember(old, cutAt: removeHistoryCycles ? StateHistory.IndexOf(stateType) : -1);
            // CurrentState is still the old state during these callbacks, but the history is
            // already updated.
            RunCallbacks(old, CallbackType.Exit);
        }

        // A panel that both states list was just told to hide and is now told to show, so it ends
        // up shown.
        SetStateStatus(next, isActive: true);
        // Only newly opened panels may take the focus: going from panels A and B to A and C leaves
        // C. Switching to the current state leaves none.
        var opened = next.Panels.Except(old?.Panels ?? []).Select(panel => _PanelDict.GetValueOrDefault(panel)).OfType<UIPanel>();
        focus.Enter([.. opened.Where(panel => !panel.IsFrame).Select(panel => panel.RectTransform)], wayBack);
        CurrentState = next;
        RunCallbacks(next, CallbackType.Enter);
        _SignalBus.FireSignal(new SwitchUIStateCompletedSignal(old, next));
    }

    /// <summary>
    /// With a history of A, B, C, going from D to B has cutAt 1 and leaves only A, so the way back
    /// from B leads to A. D is not added in that case. A negative cutAt appends the state.
    /// </summary>
    void Remember(UIState state, int cutAt)
    {
        if (cutAt < 0)
            StateHistory.Add(state.GetType());
        else
            StateHistory.RemoveRange(cutAt, StateHistory.Count - cutAt);
    }

    void SetStateStatus(UIState state, bool isActive)
    {
        int order = SortingOrderOffset;
        foreach (var type in state.Panels)
        {
            // A missing panel uses up no sorting order: if the second of three is missing, the
            // others get 2 and 3.
            if (!_PanelDict.TryGetValue(type, out var panel))
            {
                Log.Error($"Dont have UI panel {type.FullName}");
                continue;
            }

            panel.SetActive(isActive);
            if (isActive)
                panel.Setup(order++);
        }
    }

    /// <summary>Iterates over a copy, since a callback may add and remove callbacks.</summary>
    void RunCallbacks(UIState state, CallbackType when)
    {
        foreach (var callback in _StateCallbacks.FindAll(callback => callback.StateType == state.GetType() && callback.When == when))
            callback.Run();
    }

    sealed record Callback(Type StateType, CallbackType When, Action Run);
}

using System.Collections;
using Quill.Toolbox;
using TamberLib.Progress.Players;
using Vantor.Interface;
using Zeph.UI;

namespace Zeph.Profile.Tutorials;

/// <summary>Shows a new player the button that leads on from a screen, after it has been available for a moment.</summary>
/// <param name="delay">Seconds of game time.</param>
public abstract class PromptController<TState>(string gesture, float delay) : IDisposable where TState : UIState
{
    public const int BattleForPrompts = 5;

    [Dependency] readonly ZephPlayerInfoModule _ZephPlayerInfoModule = null!;
    [Dependency] readonly GestureHintManager _GestureHintManager = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    object[] _Callbacks = [];
    Routine? _ShowGestureFiber;

    public GestureHint? GestureHint { get; private set; }

    protected abstract Button Target { get; }

    protected virtual bool IsInReach => Target.IsAlive() && Target.IsReachable;

    Vector3 Place => _GestureHintManager.PlaceOn(Target, gesture);

    public void Load()
    {
        if (_ZephPlayerInfoModule.BattlesCount >= BattleForPrompts)
            return;
        _Callbacks =
        [
            _UIPanelService.AddCallbackToState<TState>(UIPanelService.CallbackType.Enter, Begin),
            _UIPanelService.AddCallbackToState<TState>(UIPanelService.CallbackType.Exit, HideHint),
        ];
        Target.Clicked += HideHint;
        if (_UIPanelService.IsCurrentState<TState>())
            Begin();
    }

    public void HideHint()
    {
        _VantorEventProvider.StopFiberSafe(ref _ShowGestureFiber);
        HideGesture();
    }

    public void Dispose()
    {
        Array.ForEach(_Callbacks, _UIPanelService.RemoveCallbackToState);
        Target.Clicked -= HideHint;
        HideHint();
    }

    void Begin()
    {
        HideHint();
        _ShowGestureFiber = _VantorEventProvider.Start(Point());
    }

    /// <summary>Keeps the gesture on the button, even if that moves, and hides it while a window covers the button.</summary>
    IEnumerator Point()
    {
        while (true)
        {
            yield return Wait.Until(() => IsInReach);
            yield return Wait.Seconds(delay);
            while (IsInReach)
            {
                GestureHint ??= _GestureHintManager.ShowGesture(gesture, Place);
                _GestureHintManager.Place(GestureHint, Place);
                yield return Wait.NextFrame;
            }

            HideGesture();
        }
    }

    void HideGesture()
    {
        GestureHint.IfAlive()?.Hide();
        GestureHint = null;
    }
}

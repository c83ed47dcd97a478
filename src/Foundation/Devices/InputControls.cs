using Vantor.Controls;

namespace Zeph.Devices;

/// <summary>The game's action map with its actions by name. Each instance is independent, and disabled at first.</summary>
public sealed class InputControls : IDisposable
{
    const string MapPath = "Config/InputControls";

    public InputControls() => Player = new PlayerActions(Map);

    public ActionMap Map { get; } = App.Current.Input.LoadMap(MapPath);
    public PlayerActions Player { get; }
    public ControlScheme MouseAndKeyboardScheme => field ??= Map.Scheme("MouseAndKeyboard");
    public ControlScheme GamepadScheme => field ??= Map.Scheme("Gamepad");

    public void Enable() => Map.Enabled = true;

    [UnusedByGame]
    public void Disable() => Map.Enabled = false;

    public void Dispose() => Map.Dispose();

    /// <summary>Receives all actions; each method is called when its action starts, is performed and is cancelled.</summary>
    public interface IPlayerActions
    {
        void OnShoot(InputAction action);
        void OnScrollY(InputAction action);
        void OnTouchDelta(InputAction action);
        void OnPrimaryTouchContact(InputAction action);
        void OnForward(InputAction action);
        void OnBack(InputAction action);
        void OnLeft(InputAction action);
        void OnRight(InputAction action);
        void OnStickMovement(InputAction action);
    }

    /// <summary>The actions of the player in a battle.</summary>
    public sealed class PlayerActions(ActionMap map)
    {
        readonly List<IPlayerActions> _Receivers = [];

        public InputAction Shoot { get; } = map[nameof(Shoot)];
        public InputAction ScrollY { get; } = map[nameof(ScrollY)];

        /// <summary>Uses the tenth touch, which no finger does: the camera's drag control writes into it.</summary>
        public InputAction TouchDelta { get; } = map[nameof(TouchDelta)];

        public InputAction PrimaryTouchContact { get; } = map[nameof(PrimaryTouchContact)];
        public InputAction Forward { get; } = map[nameof(Forward)];
        public InputAction Back { get; } = map[nameof(Back)];
        public InputAction Left { get; } = map[nameof(Left)];
        public InputAction Right { get; } = map[nameof(Right)];
        public InputAction StickMovement { get; } = map[nameof(StickMovement)];

        /// <summary>Does nothing for a receiver that was already added.</summary>
        [UnusedByGame]
        public void AddCallbacks(IPlayerActions? receiver)
        {
            if (receiver is null || _Receivers.Contains(receiver))
                return;

            _Receivers.Add(receiver);
            foreach (var (action, callback) in CallbacksOf(receiver))
            {
                action.Started += callback;
                action.Performed += callback;
                action.Canceled += callback;
            }
        }

        [UnusedByGame]
        public void RemoveCallbacks(IPlayerActions receiver)
        {
            if (!_Receivers.Remove(receiver))
                return;

            foreach (var (action, callback) in CallbacksOf(receiver))
            {
                action.Started -= callback;
                action.Performed -= callback;
                action.Canceled -= callback;
            }
        }

        /// <summary>Makes this receiver the only one.</summary>
        [UnusedByGame]
        public void SetCallbacks(IPlayerActions? receiver)
        {
            while (_Receivers is [.., var last])
                RemoveCallbacks(last);
            AddCallbacks(receiver);
        }

        (InputAction, Action<InputAction>)[] CallbacksOf(IPlayerActions receiver) =>
        [
            (Shoot, receiver.OnShoot),
            (ScrollY, receiver.OnScrollY),
            (TouchDelta, receiver.OnTouchDelta),
            (PrimaryTouchContact, receiver.OnPrimaryTouchContact),
            (Forward, receiver.OnForward),
            (Back, receiver.OnBack),
            (Left, receiver.OnLeft),
            (Right, receiver.OnRight),
            (StickMovement, receiver.OnStickMovement),
        ];
    }
}

using Vantor.Controls;

namespace Zeph.Controls;

/// <summary>The game's action map with its actions by name. A new one is disabled and shares nothing with another.</summary>
public sealed class InputControls : IDisposable
{
    const string MapPath = "Config/InputControls";

    public InputControls() => Player = new PlayerActions(Map);

    public ActionMap Map { get; } = App.Current.Input.LoadMap(MapPath);
    public PlayerActions Player { get; }

    public void Enable() => Map.Enabled = true;

    public void Disable() => Map.Enabled = false;

    public void Dispose() => Map.Dispose();

    /// <summary>What the player can ask for in a battle.</summary>
    public sealed class PlayerActions(ActionMap map)
    {
        public InputAction Shoot { get; } = map[nameof(Shoot)];
        public InputAction ScrollY { get; } = map[nameof(ScrollY)];

        /// <summary>Listens to the tenth touch, which no finger uses: the camera's drag control writes into it.</summary>
        public InputAction TouchDelta { get; } = map[nameof(TouchDelta)];

        public InputAction PrimaryTouchContact { get; } = map[nameof(PrimaryTouchContact)];
        public InputAction Forward { get; } = map[nameof(Forward)];
        public InputAction Back { get; } = map[nameof(Back)];
        public InputAction Left { get; } = map[nameof(Left)];
        public InputAction Right { get; } = map[nameof(Right)];
        public InputAction StickMovement { get; } = map[nameof(StickMovement)];
    }
}

namespace Zeph.Devices;

/// <summary>For trying the action map by hand: its fields show what an action map of its own delivers.</summary>
public sealed class TestInput : Component
{
    public bool Shoot;
    public bool PrimaryTouchContact;
    public float Zoom;
    public Vector2 Delta;

    InputControls _Controls = null!;

    protected override void OnCreated()
    {
        _Controls = new InputControls();
        _Controls.Enable();
        _Controls.Player.Shoot.Performed += _ => Shoot = !Shoot;
        _Controls.Player.PrimaryTouchContact.Started += _ => PrimaryTouchContact = true;
        _Controls.Player.PrimaryTouchContact.Canceled += _ => PrimaryTouchContact = false;
    }

    protected override void OnFrame() => (Zoom, Delta) = (_Controls.Player.ScrollY.Value, _Controls.Player.TouchDelta.Vector);

    protected override void OnDestroyed() => _Controls.Dispose();
}

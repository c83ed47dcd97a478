/*
 * Submitting, the property and the group all change the state through Set, which switches off the
 * group's others before it raises this toggle's own events.
 */
namespace Vantor.Interface;

/// <summary>On or off; in a <see cref="ToggleGroup"/>, one of several.</summary>
public class Toggle : Selectable
{
    bool _IsOn;

    /// <summary>Raised on every real change, including those made by code.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => _IsOn;
        set => Set(value, notify: true);
    }

    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Members.Remove(this);
            field = value;
            value?.Members.Add(this);
            if (_IsOn)
                value?.SwitchOffOthers(this, notify: false);
        }
    }

    protected override bool LooksOn => _IsOn;

    public void SetWithoutEvent(bool on) => Set(on, notify: false);

    public override void OnSubmit()
    {
        // In a group, submitting the toggle that is on does nothing, so the choice cannot be
        // emptied this way.
        if (!_IsOn || Group is null)
            IsOn = !_IsOn;
    }

    internal void Set(bool on, bool notify)
    {
        if (_IsOn == on)
            return;

        _IsOn = on;
        if (on)
            Group?.SwitchOffOthers(this, notify);
        if (notify)
            Changed.RaiseEach(on);
        if (notify && on)
            Group?.Announce();
    }

    /// <summary>
    /// Leaves the group's list, so the indexes of toggles that joined later drop by one.
    /// </summary>
    protected override void OnDestroyed() => Group = null;
}

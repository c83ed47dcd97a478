namespace Vantor.Interface;

/// <summary>Keeps at most one of its toggles on: segments, the rows of a list.</summary>
public sealed class ToggleGroup : Widget
{
    /// <summary>Raised with the index of the toggle that went on.</summary>
    public event Action<int>? Changed;

    /// <summary>In the order in which they joined.</summary>
    public IReadOnlyList<Toggle> Toggles => Members;

    /// <summary>The index of the toggle that is on, or -1.</summary>
    public int Chosen
    {
        get => Members.FindIndex(toggle => toggle.IsOn);
        set => Choose(value, notify: true);
    }

    internal List<Toggle> Members { get; } = [];

    public void ChooseWithoutEvent(int index) => Choose(index, notify: false);

    internal void Announce() => Changed.RaiseEach(Chosen);

    internal void SwitchOffOthers(Toggle? chosen, bool notify)
    {
        foreach (var other in Members.FindAll(toggle => toggle != chosen))
            other.Set(false, notify);
    }

    void Choose(int index, bool notify)
    {
        if (Members.ElementAtOrDefault(index) is { } toggle)
            toggle.Set(true, notify);
        else
            SwitchOffOthers(null, notify);
    }
}

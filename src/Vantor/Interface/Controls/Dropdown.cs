namespace Vantor.Interface;

/// <summary>One of several options, chosen from a list that opens over everything else.</summary>
public class Dropdown : Selectable
{
    int _Value;
    RectTransform? _List;

    /// <summary>Raised on every real change, including those made by code.</summary>
    public event Action<int>? Changed;

    public event Action<bool>? OpenChanged;

    public required Text Caption { get; init; }

    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            field = [.. value];
            Close();
            SetWithoutEvent(_Value);
        }
    } = [];

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get => _Value;
        set
        {
            int before = _Value;
            SetWithoutEvent(value);
            if (_Value != before)
                Changed.RaiseEach(_Value);
        }
    }

    public bool IsOpen => _List is not null;

    protected override bool LooksOn => IsOpen;

    public void SetWithoutEvent(int value)
    {
        _Value = Maths.Clamp(value, 0, Options.Count - 1);
        Caption?.Value = Options.ElementAtOrDefault(_Value) ?? "";
    }

    public void Open()
    {
        if (IsOpen || Options.Count == 0 || !IsInteractable)
            return;

        _List = DropdownList.Build(this);
        OpenChanged.RaiseEach(true);
    }

    public void Close()
    {
        if (_List is not { } list)
            return;

        _List = null;
        list.Object.Active = false;
        list.Object.Destroy();
        if (IsRunning)
            Select();
        OpenChanged.RaiseEach(false);
    }

    public override void OnSubmit()
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    public override bool OnCancel()
    {
        bool wasOpen = IsOpen;
        Close();
        return wasOpen;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        SetWithoutEvent(_Value);
    }

    protected override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }
}

namespace Vantor.Interface;

/// <summary>Acts when it is released.</summary>
public class Button : Selectable
{
    public event Action? Clicked;

    /// <summary>The label, if the button has one.</summary>
    public Text? Caption { get; set; }

    public Icon? Symbol { get; set; }

    /// <summary>Waiting for an answer: the button ignores clicks, and those of the kit show a turning ring.</summary>
    public bool Busy
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    /// <summary>Does what a click does, if the button can be used.</summary>
    public void Click()
    {
        if (IsInteractable && !Busy)
            Clicked.RaiseEach();
    }

    public override void OnSubmit() => Click();
}

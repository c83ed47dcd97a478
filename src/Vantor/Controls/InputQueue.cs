namespace Vantor.Controls;

/// <summary>
/// Keeps what keyboard and mouse have said in its order, and gives each frame its share. A press may change who hears what follows, as
/// when it opens a text field, so the rest waits for the next frame. Only letters reach a field as fast as they are typed, and with the
/// cursor locked, as at sea, no key waits for another.
/// </summary>
sealed class InputQueue(Input input)
{
    readonly List<Heard> _Waiting = [];

    enum What { Press, Release, Repeat, Move, Turn }

    /// <param name="control">None for letters without a key of their own, as when a held key repeats them.</param>
    /// <param name="text">What the key types into a text field; it is then no press of the control.</param>
    public void Press(Control? control, string text = "") => _Waiting.Add(new(What.Press, control, text));

    public void Release(Control control) => _Waiting.Add(new(What.Release, control));

    /// <summary>Repeats do not pile up in slow frames, or the key would go on when it is up.</summary>
    public void Repeat(Control control)
    {
        var heard = new Heard(What.Repeat, control);
        if (!_Waiting.Contains(heard))
            _Waiting.Add(heard);
    }

    public void Move(Vector2 position)
    {
        if (_Waiting is [.., { What: What.Move }])
            _Waiting.RemoveAt(_Waiting.Count - 1);
        _Waiting.Add(new(What.Move, Amount: position));
    }

    public void Turn(float notches) => _Waiting.Add(new(What.Turn, Amount: new Vector2(notches, 0)));

    public void ForgetMoves() => _Waiting.RemoveAll(heard => heard.What == What.Move);

    public void Clear() => _Waiting.Clear();

    public void GiveShare()
    {
        int given = 0;
        for (bool goesOn = true; goesOn && given < _Waiting.Count && _Waiting[given].Control?.HasNews != true; given++)
            goesOn = Give(_Waiting[given]);
        _Waiting.RemoveRange(0, given);
    }

    /// <summary>Answers whether the same frame may hear more.</summary>
    bool Give(Heard heard)
    {
        if (heard is { What: What.Press, Control: { } key })
            input.LearnLetter(key, heard.Text);
        switch (heard.What)
        {
            case What.Press when input.IsTyping && heard.Text.Length > 0:
                input.Type(heard.Text);
                return true;
            case What.Press:
                heard.Control?.Press();
                return heard.Control is null || input.CursorLocked;
            case What.Release:
                heard.Control!.Release();

                // A button counts as let go where the mouse then was.
                return !heard.Control.IsOfMouse || input.CursorLocked;
            case What.Repeat:
                heard.Control!.ReportRepeat();
                return !input.IsTyping;
            case What.Move:
                input.MoveMouse(heard.Amount);
                return true;
            default:
                input.TurnWheel(heard.Amount.X);
                return true;
        }
    }

    readonly record struct Heard(What What, Control? Control = null, string Text = "", Vector2 Amount = default);
}

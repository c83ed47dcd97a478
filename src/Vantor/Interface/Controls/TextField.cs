using System.Globalization;
using Vantor.Controls;

namespace Vantor.Interface;

/// <summary>One line that the player types. It is being edited while it is selected; typed text never counts as markup.</summary>
public class TextField : Selectable, IDragHandler
{
    const float BlinkSeconds = 1.06f;

    string _Value = "";
    double _TouchedAt;

    /// <summary>Raised on every real change, including those made by code.</summary>
    public event Action<string>? Changed;

    /// <summary>Enter was pressed.</summary>
    public event Action<string>? Submitted;

    public event Action<string>? EditingEnded;

    /// <summary>Attached to the left of a masked rectangle, in which it slides to keep the caret in sight.</summary>
    public required Text Display { get; init; }
    public required Graphic CaretMark { get; init; }
    public required Graphic SelectionMark { get; init; }

    /// <summary>Underlines the unfinished word.</summary>
    public required Graphic WordMark { get; init; }
    public Text? Placeholder { get; init; }

    /// <summary>The most characters that can be typed; 0 for any number.</summary>
    public int MaxLength { get; set; }
    public bool IsFull => MaxLength > 0 && _Value.Length >= MaxLength;
    public bool IntegersOnly { get; set; }

    /// <summary>Marks the value as invalid until it is changed; the explanation is shown below the field.</summary>
    public bool HasError
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    public string Value
    {
        get => _Value;
        set => Set(value, notify: true);
    }

    /// <summary>The index of the character after the caret. Setting it ends the selection.</summary>
    public int Caret
    {
        get;
        set
        {
            field = Maths.Clamp(value, 0, _Value.Length);
            SelectionAnchor = field;
            _TouchedAt = App.Clock.RealTime;
        }
    }

    /// <summary>The other end of the selection.</summary>
    public int SelectionAnchor { get; set => field = Maths.Clamp(value, 0, _Value.Length); }

    public string Selection => _Value[Selected];

    /// <summary>Shown in place of the selection, which it replaces once it is typed.</summary>
    public UnfinishedWord? Word
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _TouchedAt = App.Clock.RealTime;
            ShowText();
        }
    }

    bool IDragHandler.WaitsForThreshold => false;

    protected override bool LooksOn => IsSelected;

    Range Selected => Math.Min(Caret, SelectionAnchor)..Math.Max(Caret, SelectionAnchor);

    public void SetWithoutEvent(string value) => Set(value, notify: false);

    /// <summary>Begins editing, with the caret at the end.</summary>
    public void Activate()
    {
        Select();
        Caret = _Value.Length;
    }

    public void SelectAll()
    {
        Caret = _Value.Length;
        SelectionAnchor = 0;
    }

    /// <summary>Replaces the selection with typed or pasted text, as far as it is allowed and fits.</summary>
    public void Type(string text)
    {
        string before = _Value[..Selected.Start];
        string after = _Value[Selected.End..];
        string accepted = "";
        var letters = StringInfo.GetTextElementEnumerator(text.ReplaceLineEndings(" "));
        while (letters.MoveNext())
        {
            string letter = letters.GetTextElement();
            if (MaxLength > 0 && before.Length + accepted.Length + letter.Length + after.Length > MaxLength)
                break;
            if (!char.IsControl(letter[0]) && (!IntegersOnly || IsInteger(before + accepted + letter + after)))
                accepted += letter;
        }

        if (accepted.Length > 0 || text.Length == 0)
            Set(before + accepted + after, notify: true, caret: before.Length + accepted.Length);
    }

    /// <summary>Erases the selection, or else the letter or word on one side (-1 or 1) of the caret.</summary>
    public void Erase(int side, bool word = false)
    {
        if (Caret == SelectionAnchor)
            SelectionAnchor = Neighbour(side, word);
        Type("");
    }

    public void Step(int side, bool word = false, bool selecting = false)
    {
        if (Caret != SelectionAnchor && !selecting)
            Caret = side < 0 ? Selected.Start.Value : Selected.End.Value;
        else
            MoveCaret(Neighbour(side, word), selecting);
    }

    public void MoveCaret(int to, bool selecting)
    {
        int anchor = SelectionAnchor;
        Caret = to;
        if (selecting)
            SelectionAnchor = anchor;
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (pointer.PressCount > 1)
            SelectAll();
        else
            Caret = LetterUnder(pointer);
    }

    public override void OnClick(PointerEvent pointer) { }

    public void OnDrag(PointerEvent pointer) => MoveCaret(LetterUnder(pointer), selecting: true);

    public override void OnSubmit() => Submitted.RaiseEach(_Value);

    /// <summary>Ends the editing, and leaves the key to the screen, which closes with it.</summary>
    public override bool OnCancel()
    {
        Layer.Focus.Select(null);
        return false;
    }

    protected override void OnSelected(bool selected)
    {
        string unfinished = Word?.Text ?? "";
        Word = null;
        if (selected)
        {
            SelectAll();
            return;
        }

        // A window may have opened by itself, or the screen may have closed.
        if (unfinished.Length > 0)
            Type(unfinished);
        EditingEnded.RaiseEach(_Value);
    }

    protected override void OnLateFrame()
    {
        if (IsSelected && !IsInteractable)
            Layer.Focus.Select(null);

        var text = Display.RectTransform;
        float room = text.ParentRect.Width - CaretMark.RectTransform.Size.X;
        int wordStart = Selected.Start.Value;
        var (end, start) = Word is { } word ? (wordStart + word.MarkEnd, wordStart + word.MarkStart) : (Caret, SelectionAnchor);
        float caret = PlaceOf(end);
        float slide =
            Maths.Clamp(text.AnchoredPosition.X, Math.Max(-caret, Math.Min(0, room - Display.PreferredWidth)), Math.Min(0, room - caret));
        text.AnchoredPosition = new Vector2(slide, 0);

        CaretMark.Enabled = IsSelected && (App.Clock.RealTime - _TouchedAt) % BlinkSeconds < BlinkSeconds / 2;
        CaretMark.RectTransform.AnchoredPosition = new Vector2(slide + caret, 0);
        Cover(SelectionMark.RectTransform, caret, PlaceOf(start));
        Cover(WordMark.RectTransform, PlaceOf(wordStart), PlaceOf(wordStart + (Word?.Text.Length ?? 0)));

        float PlaceOf(int letter) => IsSelected ? Display.CaretAt(letter) - text.Rect.X : 0;

        void Cover(RectTransform mark, float from, float to)
        {
            mark.AnchoredPosition = mark.AnchoredPosition with { X = slide + Math.Min(from, to) };
            mark.SizeDelta = mark.SizeDelta with { X = MathF.Abs(from - to) };
        }
    }

    static bool IsInteger(string text) => !text.AsSpan(text.StartsWith('-') ? 1 : 0).ContainsAnyExceptInRange('0', '9');

    int LetterUnder(PointerEvent pointer) => Display.LetterAt(Display.RectTransform.ToLocal(pointer.Position).X);

    int Neighbour(int side, bool word)
    {
        var stops = StringInfo.ParseCombiningCharacters(_Value)
            .Where(stop => !word || (stop > 0 && char.IsWhiteSpace(_Value[stop - 1]) && !char.IsWhiteSpace(_Value[stop])));
        return side < 0 ? stops.LastOrDefault(stop => stop < Caret) : stops.FirstOrDefault(stop => stop > Caret, _Value.Length);
    }

    void Set(string? value, bool notify, int caret = int.MaxValue)
    {
        value ??= "";
        bool changed = value != _Value;
        _Value = value;
        if (changed || caret != int.MaxValue)
            Caret = caret;
        ShowText();
        if (!changed)
            return;

        HasError = false;
        if (notify)
            Changed.RaiseEach(value);
    }

    void ShowText()
    {
        Display.Literal = Word is { } word ? _Value[..Selected.Start] + word.Text + _Value[Selected.End..] : _Value;
        Placeholder?.Enabled = Display.Literal.Length == 0;
    }
}

namespace Vantor.Interface;

/// <summary>The one selected control, and how keys and gamepad move from it to the next.</summary>
public sealed class Focus
{
    // Straying sideways counts more than going far, so that focus keeps to its row or column.
    const float SidewaysCost = 3;

    readonly InterfaceLayer _Layer;

    internal Focus(InterfaceLayer layer) => _Layer = layer;

    public Selectable? Selected { get; private set; }

    /// <summary>True while keys or gamepad lead: the selected control then wears a ring.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Off in battle, where arrows, stick and Tab belong to the ship.</summary>
    public bool Navigates { get; set; } = true;

    internal List<Selectable> Controls { get; } = [];

    public void Select(Selectable? control)
    {
        if (control == Selected)
            return;

        var before = Selected;
        Selected = control;
        if (before.IsAlive())
            Handlers.Call(before, false, static (control, selected) => control.SetSelected(selected));
        if (control is not null && Selected == control)
            Handlers.Call(control, true, static (control, selected) => control.SetSelected(selected));
    }

    /// <summary>Gives a step to the selected control, or moves on to the nearest one in that direction (y up).</summary>
    public void Move(Vector2 direction)
    {
        if (Selected is null || !IsReachable(Selected))
            Show(Reachable().FirstOrDefault());
        else if (!IsShown)
            Show(Selected);
        else if (!Selected.OnMove(direction))
            Show(Reachable().Where(other => Cost(Selected, other, direction) < float.MaxValue)
                .MinBy(other => Cost(Selected, other, direction)));
    }

    /// <summary>Moves on in the order in which the controls were built, as Tab does.</summary>
    public void Next(bool backwards = false)
    {
        var controls = Reachable().ToList();
        int index = Selected is null ? -1 : controls.IndexOf(Selected);
        if (controls.Count > 0)
            Show(controls[backwards ? (Math.Max(index, 0) + controls.Count - 1) % controls.Count : (index + 1) % controls.Count]);
    }

    /// <summary>Presses the selected control, unless something covers it; false when there is none to press.</summary>
    public bool Submit()
    {
        if (!IsShown || Selected is null || !IsReachable(Selected))
            return false;

        Handlers.Call(Selected, _Layer, static (control, layer) => layer.Use(control));
        return true;
    }

    /// <summary>Asks the selected control, then those around it, to close what they opened; false when none had anything.</summary>
    public bool Cancel() => Selected?.Object.FindAll<Selectable>(Scope.Ancestors).Any(control => control.OnCancel()) == true;

    /// <summary>The controls that the player can get at now.</summary>
    public IEnumerable<Selectable> Reachable() => Controls.Where(IsReachable);

    internal void FollowPointer(Selectable? pressed)
    {
        IsShown = false;
        Select(pressed is { IsInteractable: true, Navigable: true } ? pressed : null);
    }

    static float Cost(Selectable from, Selectable to, Vector2 direction)
    {
        var (a, b) = (from.RectTransform.WorldRect, to.RectTransform.WorldRect);
        var offset = b.Center - a.Center;
        var gap = Vector2.Abs(offset) - (a.Size + b.Size) / 2;
        var across = Vector2.Abs(new Vector2(direction.Y, direction.X));
        float ahead = Vector2.Dot(gap, Vector2.Abs(direction));
        if (Vector2.Dot(offset, direction) <= 0 || ahead < -Math.Min(a.Height, b.Height) / 2)
            return float.MaxValue;
        return ahead + SidewaysCost * Math.Max(0, Vector2.Dot(gap, across)) + 0.01f * offset.Length();
    }

    void Show(Selectable? control)
    {
        if (control is null)
            return;

        IsShown = true;
        Select(control);
        control.Object.Find<ScrollView>(Scope.Ancestors)?.Reveal(control.RectTransform);
    }

    // What a click could not reach, keys cannot either: that keeps focus inside a window without anybody saying so.
    internal bool IsReachable(Selectable control)
    {
        if (!control.Navigable || !control.IsInteractable || control.RectTransform.Opacity <= 0)
            return false;

        var target = control.RectTransform;
        if (control.Object.Find<ScrollView>(Scope.Ancestors) is { } list && !list.Viewport.WorldRect.Contains(target.WorldRect.Center))
            target = list.RectTransform;
        return _Layer.HitAt(target.WorldRect.Center)?.Object.IsWithin(target.Object) == true;
    }
}

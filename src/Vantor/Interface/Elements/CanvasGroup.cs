namespace Vantor.Interface;

/// <summary>Fades or disables everything below it at once. Opacity 0 alone does not stop clicks.</summary>
public sealed class CanvasGroup : Widget
{
    public float Alpha { get; set => field = Maths.Clamp01(value); } = 1;

    /// <summary>Off: the controls below look and act disabled.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off: the pointer passes through everything below.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>On: groups further up have no effect here.</summary>
    public bool IgnoreParent { get; set; }

    protected override void OnEnabled() => RectTransform.Group = this;

    protected override void OnDisabled() => RectTransform.Group = null;
}

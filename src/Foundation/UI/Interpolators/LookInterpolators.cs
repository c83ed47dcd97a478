using Vantor.Drawing;
using Vantor.Interface;

namespace Quill.UI.Interpolators;

public class UICanvasGroupInterpolator : UIInterpolator<CanvasGroup>
{
    public float StartAlpha { get; set; }
    public float FinishAlpha { get; set; } = 1;

    /// <summary>The group's object is active only while it can be seen. A driver on that same object could not wake it again.</summary>
    public bool DisableOnZero { get; set; } = true;

    /// <summary>The group catches the pointer only above the threshold.</summary>
    public bool ModifyBlockRaycasts { get; set; }
    public float BlockRaycastThreshold { get; set; } = 0.5f;

    protected override void Apply(CanvasGroup target, float fraction)
    {
        target.Alpha = Maths.Lerp(StartAlpha, FinishAlpha, fraction);
        if (DisableOnZero)
            target.Object.Active = target.Alpha > 0;
        if (ModifyBlockRaycasts)
            target.BlocksPointer = fraction > BlockRaycastThreshold;
    }
}

public class UIGraphicColorInterpolator : UIInterpolator<Graphic>
{
    public Color StartColor { get; set; } = Color.White;
    public Color FinishColor { get; set; } = Color.White;

    protected override void Apply(Graphic target, float fraction) => target.Color = Color.Lerp(StartColor, FinishColor, fraction);
}

public class UIVolumeInterpolator : UIInterpolator<PostVolume>
{
    public float StartAlpha { get; set; }
    public float FinishAlpha { get; set; } = 1;

    /// <summary>The volume is enabled only while it has weight.</summary>
    public bool DisableOnZero { get; set; } = true;

    protected override void Apply(PostVolume target, float fraction)
    {
        target.Weight = Maths.Lerp(StartAlpha, FinishAlpha, fraction);
        if (DisableOnZero)
            target.Enabled = target.Weight > 0;
    }
}

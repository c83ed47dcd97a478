using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>Keeps the square cells of a scrolled grid close to one size while they fill any width exactly.</summary>
[UnusedByGame]
public sealed class GridLayoutGroupExtension : Component
{
    public int _GoalCellsSize = 240;
    public int _RightPadding = 30;

    GridLayout _GridLayoutGroup = null!;
    RectTransform _ParentsRectTransform = null!;
    float? _LastWidth;

    float Width => _ParentsRectTransform.Size.X - _RightPadding;

    /// <summary>How many cells of a size fit side by side, not rounded.</summary>
    public float GetPossibleColumn(float cellSize) => (Width + _GridLayoutGroup.Spacing.X) / (_GridLayoutGroup.Spacing.X + cellSize);

    protected override void OnCreated()
    {
        _GridLayoutGroup = Object.Require<GridLayout>();
        _ParentsRectTransform = Transform.Parent?.Parent as RectTransform
            ?? throw new PlainException($"'{Object.Path}' takes its width from a rectangle two levels above, and there is none.");
    }

    protected override void OnFrame()
    {
        if (Width == _LastWidth)
            return;

        _LastWidth = Width;
        int columns = Math.Max(Maths.RoundToInt(GetPossibleColumn(_GoalCellsSize)), 1);
        _GridLayoutGroup.Columns = columns;
        _GridLayoutGroup.CellSize = new Vector2(Math.Max(MathF.Round((Width - _GridLayoutGroup.Spacing.X * (columns - 1)) / columns), 0));
    }
}

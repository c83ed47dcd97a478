using Quill.Signals;
using Vantor.Animation;
using Vantor.Interface;
using VantorDI;
using Zeph.Signals;
using Zeph.Toolbox;
using Zeph.UI.Interpolators;
using Zeph.UI.Parts;

namespace Zeph.Tests.Toolbox;

public sealed class UtilsTests
{
    [Theory]
    [InlineData(0, -90, 0, 0, 270, 0)]
    [InlineData(-20, 130, 45, 340, 130, 45)]
    [InlineData(89, 0, 0, 90, 0, 0)]
    [InlineData(90, 30, 0, 90, 30, 0)]
    [InlineData(-90, 40, 0, 270, 40, 0)]
    public void Rotations_become_degrees_from_0_to_360(float x, float y, float z, float pitch, float yaw, float roll) =>
        Assert.InRange(Vector3.Distance(new Vector3(pitch, yaw, roll), Rotations.Euler(x, y, z).ToEulerRad()), 0, 0.01f);

    [Theory]
    [InlineData(360, 360)]
    [InlineData(720, 360)]
    [InlineData(725, 5)]
    [InlineData(-30, 330)]
    [InlineData(-360, 0)]
    [InlineData(float.PositiveInfinity, float.NaN)]
    public void Angles_wrap(float angle, float expected) => Assert.Equal(expected, QuaternionExtensions.NormalizeAngle(angle));

    [Theory]
    [InlineData(FileAccess.ReadWrite, FileAccess.Read, true, true)]
    [InlineData(FileAccess.Read, FileAccess.ReadWrite, false, true)]
    [InlineData(FileAccess.Read, FileShare.Write, false, false)]
    [InlineData(FileAccess.Read, FileShare.None, true, false)]
    [InlineData(null, FileShare.None, false, false)]
    public void Flags_are_matched_by_all_or_any(object? value, object flags, bool all, bool any) => Assert.Equal((all, any),
        (EnumExtension.HasFlag((Enum?)value, (Enum)flags), EnumExtension.HasAnyFlag(Convert.ToInt32(value), Convert.ToInt32(flags))));

    [Fact]
    public void Parallel_and_opposite_directions_give_finite_turns()
    {
        foreach (var to in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY })
        {
            Assert.True(Vectors.Approximately(to, QuaternionExtensions.FromToRotation(Vector3.UnitX, to).Right()));
            Assert.Equal(1, FloatExtensions.Slerp(Vector3.UnitX, to, 0.5f).Length(), 1e-5f);
        }
    }

    [Fact]
    public void Battle_numbers_lose_a_decimal_above_ten() =>
        Assert.Equal(("10.00", "1234.5"), (10f.ToBattleText(), 1234.52f.ToBattleText()));

    [Theory]
    [InlineData(1030, 4, 242)]
    [InlineData(80, 1, 50)]
    public void A_grid_fills_its_width_with_cells_near_the_goal(float width, int columns, float cell)
    {
        using var app = new App();
        var content = Ui.Screen("Test").Box().Sized(width, 500).Box().Box().AsGrid(new Vector2(100), spacing: 10);
        content.Add(new GridLayoutGroupExtension());
        app.Step(2);
        var grid = content.Object.Require<GridLayout>();
        Assert.Equal((columns, new Vector2(cell)), (grid.Columns, grid.CellSize));
    }

    [Fact]
    public void A_scroll_position_brings_a_row_to_the_middle_at_any_scale()
    {
        using var app = new App();
        var view = Ui.Screen("Test").Scroll().Sized(300, 400);
        view.Transform.LocalScale = new Vector3(2);
        view.Content.AsColumn();
        var rows = Enumerable.Range(0, 20).Select(_ => view.Content.Box().Sized(100)).ToList();
        rows[9].Pivot = Vector2.One;
        app.Step(2);
        Assert.Equal(0, view.GetHorizontalNormalizedPosition(rows[9], 0.5f, 0.5f));

        view.NormalizedPosition = new Vector2(0, view.GetVerticalNormalizedPosition(rows[9], 0.5f, 0.5f));
        app.Step();
        Assert.Equal(view.Viewport.GetRectTransformCenter().Y, rows[9].GetRectTransformCenter().Y, 0.01f);
    }

    [Fact]
    public void The_rest_of_a_slider_is_covered_whichever_way_its_value_is_set()
    {
        using var app = new App();
        var screen = Ui.Screen("Test");
        var slider = screen.Box("slider").Add(new Slider());
        var rest = screen.Box("rest");
        slider.Value = 0.25f;

        slider.Object.Add(new SliderAntiFill { _Slider = slider, _Target = rest });
        Assert.Equal((new Vector2(0.25f, 0), Vector2.One), (rest.AnchorMin, rest.AnchorMax));
        slider.SetWithoutEvent(0.75f);
        Assert.Equal(0.75f, rest.AnchorMin.X);
    }

    [Theory]
    [InlineData(true, "enter Shut, exit Shut, enter Open")]
    [InlineData(false, "")]
    public void An_animators_states_reach_the_bus_if_there_is_one(bool hasBus, string expected)
    {
        using var app = new App();
        var (bus, outer) = (new SignalBus(), ContainerHolder.Container);
        List<string> heard = [];
        bus.Subscribe<EnterAnimationFinishedSignal>(signal => heard.Add("enter " + signal.AnimatorStateInfo.Name), heard);
        bus.Subscribe<ExitAnimationFinishedSignal>(signal => heard.Add("exit " + signal.AnimatorStateInfo.Name), heard);
        ContainerHolder.Container = hasBus ? new Container().RegisterInstance(bus) : new Container { IgnoreResolveErrors = true };

        var hatch = new SceneObject("Hatch") { Active = false };
        var animator = hatch.Add(new Animator { States = [new("Shut"), new("Open")] });
        hatch.Add(new AnimationStateChangeEvents());
        hatch.Active = true;
        app.Step();
        animator.Play("Open");
        ContainerHolder.Container = outer;

        Assert.Equal(expected, string.Join(", ", heard));
    }
}

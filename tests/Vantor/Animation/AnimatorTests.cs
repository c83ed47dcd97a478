/*
 * Plays a one-second state at half speed: one second of app time gives 0.5 * 10 = 5, three more
 * stop at the state's length and give 10, and StateLeft fires on both change and stop.
 */
using Vantor.Animation;

namespace Vantor.Tests.Animation;

public sealed class AnimatorTests
{
    [Fact]
    public void An_animator_poses_its_state_up_to_its_length_at_its_own_speed()
    {
        using var app = new App();
        List<string> calls = [];
        float height = 0;
        var animator = new SceneObject("periscope").Add(
            new Animator { Speed = 0.5f, States = [new("Down"), new("Rising", 1, seconds => height = 10 * seconds)] });
        animator.StateLeft += state => calls.Add($"left {state.Name}");

        animator.Play("Rising");
        app.RunFor(1);
        Assert.Equal(5, height, 1e-3f);
        app.RunFor(3);
        Assert.Equal(10, height);
        animator.Stop();
        Assert.Equal(["left Down", "left Rising"], calls);
    }
}

/*
 * Checks how long routines wait, what ends them and how awaits return to the app. Start runs a
 * routine at once up to its first wait, and _App.Step takes it further, so frame counts start from
 * zero. The clock advances a sixtieth of a second each frame, from which the expected numbers
 * follow.
 */
using System.Collections;
using System.Threading.Tasks;
using Vantor.Animation;

namespace Vantor.Tests.Routines;

public sealed class RoutineTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly App _App = new();

    public void Dispose()
    {
        _App.Dispose();
        _Log.Dispose();
    }

    [Theory]
    [InlineData("nothing", 0)]
    [InlineData("empty inner routine", 0)]
    [InlineData("condition that holds", 0)]
    [InlineData("inner routine of two frames", 2)]
    [InlineData("started routine of two frames", 2)]
    [InlineData("no seconds", 1)]
    [InlineData("game second", 120)]
    [InlineData("real second", 60)]
    [InlineData("background work", 1)]
    public void A_wait_takes_its_number_of_frames(string wait, int frames)
    {
        // At half speed a game second takes 120 frames and a real one 60. Waits that are over at
        // once let the routine end within Start, at frame 0, but Seconds(0) still costs a frame.
        _App.Clock.TimeScale = 0.5f;
        var routine = _App.Routines.Start(wait switch
        {
            "nothing" => Yield(),
            "empty inner routine" => Yield(Yield()),
            "condition that holds" => Yield(Wait.Until(() => true)),
            "inner routine of two frames" => Yield(Yield(null, null)),
            "started routine of two frames" => Yield(_App.Routines.Start(Yield(null, null))),
            "no seconds" => Yield(Wait.Seconds(0)),
            "game second" => Yield(Wait.Seconds(1)),
            "real second" => Yield(Wait.RealSeconds(1)),
            _ => Yield(_App.Workers.Run(() => 42)),
        });

        _App.RunUntil(() => routine.IsDone);
        Assert.Equal(frames, _App.Clock.Frame);
    }

    [Fact]
    public void A_routine_outlives_its_disabled_component_but_not_a_moment_of_an_inactive_object()
    {
        int stretches = 0;
        bool cleanedUp = false;
        var host = new SceneObject("host").Add<Animator>();
        host.Start(Steps());
        // Disabling only the component changes nothing: Start gives the first stretch and this
        // step the second. Deactivating the object then ends the routine and runs its finally
        // block, and one started meanwhile never gets a stretch, even once the object is active
        // again.
        host.Enabled = false;
        _App.Step();
        host.Object.Active = false;
        host.Start(Steps());
        host.Object.Active = true;
        _App.Step(3);

        Assert.Equal((2, true), (stretches, cleanedUp));

        IEnumerator Steps()
        {
            try
            {
                for (stretches++; ; stretches++)
                    yield return null;
            }
            finally
            {
                cleanedUp = true;
            }
        }
    }

    [Fact]
    public void A_routine_may_stop_itself_and_one_that_throws_ends_with_its_error()
    {
        List<string> calls = [];
        Routine? self = null;
        self = _App.Routines.Start(StopsItself());
        // A string is nothing a routine can wait for, so the second yield ends it with an error.
        var thrower = _App.Routines.Start(Yield(null, "no wait"));
        _App.Step(3);

        Assert.Equal(["rest of the stretch"], calls);
        Assert.NotNull(thrower.Error);
        Assert.Single(_Log.Errors);

        IEnumerator StopsItself()
        {
            yield return null;
            // The first yield lets Start return, so self is set by now. Stop does not cut the
            // running stretch short; it only keeps the routine from being resumed.
            self!.Stop();
            calls.Add("rest of the stretch");
            yield return null;
            calls.Add("too far");
        }
    }

    [Fact]
    public void Awaits_come_back_on_the_frame_and_their_failures_are_logged()
    {
        long resumedIn = 0;
        Method();
        _App.Step(100);

        // NextFrame resumes in frame 1, and half a second on the app's clock adds 30 frames.
        Assert.Equal(31, resumedIn);
        Assert.Contains("sunk", Assert.Single(_Log.Errors));

        async void Method()
        {
            await Wait.NextFrame;
            await Task.Delay(TimeSpan.FromSeconds(0.5), _App.Clock);
            resumedIn = _App.Clock.Frame;
            throw new InvalidOperationException("sunk");
        }
    }

    /// <summary>
    /// Pass two nulls or more for empty frames: a single null would be taken as the array itself
    /// and fail.
    /// </summary>
    static IEnumerator Yield(params object?[] waits) => waits.GetEnumerator();
}

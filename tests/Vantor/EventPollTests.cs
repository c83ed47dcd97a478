using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantor.Tests;

/// <summary>
/// A joystick, which SDL asks for news in each poll, plays the part of Windows: it reports redraws of the window during the poll.
/// </summary>
public sealed unsafe class EventPollTests : IDisposable
{
    const int Ordinary = 0, Held = 1;

    static int[] _Redraws = [];

    int _Frames;

    public EventPollTests()
    {
        Assert.True(SDL_Init(SDL_InitFlags.SDL_INIT_JOYSTICK), SDL_GetError());
        var description = new SDL_VirtualJoystickDesc { version = (uint)sizeof(SDL_VirtualJoystickDesc), Update = &Report };
        Assert.True(SDL_OpenJoystick(SDL_AttachVirtualJoystick(&description)) is not null, SDL_GetError());
        EventPoll.Begin();
    }

    public void Dispose()
    {
        EventPoll.End();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_JOYSTICK);
    }

    [Fact]
    public void The_game_runs_frames_only_while_a_player_holds_the_window()
    {
        Poll(() => _Frames++, Ordinary, Ordinary);
        Assert.Equal(0, _Frames);

        Poll(RunFrameThatPolls, Held, Ordinary, Held);
        Assert.Equal(3, _Frames);

        void RunFrameThatPolls()
        {
            _Frames++;
            Assert.False(Poll(() => Assert.Fail("A frame ran within another."), Held));
        }
    }

    [Fact]
    public void A_frame_that_fails_meanwhile_is_the_last_and_its_error_arrives()
    {
        Assert.Throws<TimeoutException>(() => Poll(Fail, Held, Held));
        Assert.Equal(1, _Frames);

        Poll(() => _Frames++, Held);
        Assert.Equal(2, _Frames);

        void Fail()
        {
            _Frames++;
            throw new TimeoutException();
        }
    }

    static bool Poll(Action runFrame, params int[] redraws)
    {
        // SDL asks no device for news while some are left.
        SDL_FlushEvents((uint)SDL_EventType.SDL_EVENT_FIRST, (uint)SDL_EventType.SDL_EVENT_LAST);
        _Redraws = redraws;
        SDL_Event next;
        return EventPoll.Next(&next, runFrame);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Report(nint _)
    {
        foreach (int kind in Interlocked.Exchange(ref _Redraws, []))
        {
            var redraw = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_EXPOSED };
            redraw.window.data1 = kind;
            SDL_PushEvent(&redraw);
        }
    }
}

namespace Zeph.Social.Announcements;

/// <summary>Shows announcements one at a time, and only while the home screen is up.</summary>
public sealed class RewardChatMessageScheduler(RewardChatMessageWidget widget, float showSeconds)
{
    public const int MaxWaiting = 20;

    /// <summary>Seconds between two announcements.</summary>
    const float TickRate = 0.5f;

    readonly List<RewardChatMessage> _Messages = [];
    float _SecondsLeft = TickRate;

    public void AddMessage(RewardChatMessage message)
    {
        if (_Messages.Count == MaxWaiting)
            _Messages.RemoveAt(0);
        _Messages.Add(message);
    }

    /// <summary>The one that was being shown is not shown again.</summary>
    public void Pause()
    {
        widget.Hide(immediate: true);
        _SecondsLeft = TickRate;
    }

    /// <summary>Must be called in each frame on the home screen.</summary>
    public void Advance(float seconds)
    {
        _SecondsLeft -= seconds;
        if (_SecondsLeft > 0)
            return;
        _SecondsLeft = TickRate;
        if (widget.Message is not null)
        {
            widget.Hide(immediate: false);
        }
        else if (_Messages.MinBy(message => message.SourceType) is { } next)
        {
            _Messages.Remove(next);
            widget.Show(next);
            _SecondsLeft = showSeconds;
        }
    }
}

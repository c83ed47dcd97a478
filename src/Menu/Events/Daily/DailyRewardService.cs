using Quill.Devices;
using TamberLib;
using TamberLib.Progress.DailyRewards;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;

namespace Zeph.Events.Daily;

/// <summary>The gifts of a player's first days, for the screens and the lessons.</summary>
public sealed class DailyRewardService
{
    public const string DailyRewardNotificationKey = "DailyRewardNotification";

    /// <summary>A gift is ready after 22 hours; the reminder comes a whole day after the last one was taken.</summary>
    static readonly TimeSpan _ReminderDelay = TimeSpan.FromHours(2);
    static readonly TimeSpan[] _Repeats = [TimeSpan.FromDays(1), TimeSpan.FromDays(2), TimeSpan.FromDays(4), TimeSpan.FromDays(6)];

    [Dependency] readonly DailyRewardModule _DailyRewardModule = null!;
    [Dependency] readonly PushNotificationService _PushNotificationService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    public ILookup<string, DailyRewardDef> DailyBonusPools => _DailyRewardModule.DailyBonusPools;
    public string? CurrentPool => _DailyRewardModule.CurrentPool;
    public int LastStep => _DailyRewardModule.LastStep;
    public long NextStepTimeOfEnd => _DailyRewardModule.NextStepTimeOfEnd;

    /// <summary>The moment after which the next gift can be taken.</summary>
    public DateTime NextStepTime => new(NextStepTimeOfEnd, DateTimeKind.Utc);

    public bool CanClaimReward => _DailyRewardModule.CanClaimReward(_SharedTime.Now);

    /// <summary>Null when all have been taken.</summary>
    public DailyRewardDef? NextReward => _DailyRewardModule.NextStepDailyReward(CurrentPool);

    public bool HasUnclaimedRewards => NextReward is not null;

    /// <summary>The shortest time in which all remaining gifts can be taken.</summary>
    public TimeSpan TimeToLastReward
    {
        get
        {
            int waits = Math.Max(0, GetRewardPools().Count(day => day.Step > LastStep) - 1);
            return TimeSpan.FromSeconds(GetRotationTimeSeconds(0)) + TimeSpan.FromTicks(waits * _DailyRewardModule.TicksOnDay);
        }
    }

    /// <summary>The days of the current pool.</summary>
    public List<DailyRewardDef> GetRewardPools() => [.. DailyBonusPools[CurrentPool ?? ""]];

    /// <summary>The seconds until the next gift, plus <paramref name="deltaSec"/>.</summary>
    public int GetRotationTimeSeconds(int deltaSec) =>
        int.CreateSaturating(deltaSec + Math.Max(0, Math.Round((NextStepTime - _SharedTime.Now).TotalSeconds)));

    public void TryClaimDailyReward()
    {
        if (CanClaimReward)
            SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
        UpdateNotification();
    }

    public void UpdateNotification()
    {
        _PushNotificationService.CancelNotification(DailyRewardNotificationKey);
        if (!HasUnclaimedRewards)
            return;
        string text = _Localization.Get(Constants.PushNotifications.DailyRewardDescription);
        var first = _SharedTime.Now.AddSeconds(GetRotationTimeSeconds(0)) + _ReminderDelay;
        _PushNotificationService.ScheduleNotification(DailyRewardNotificationKey, text, first, _Repeats);
    }
}

/*
 * Boots games whose device parts are replaced by doubles through the beforeTask callback, to check
 * push messages and a start without online services. Phone holds scheduled texts in memory and
 * outlives a game, so a second run on the same data folder shows whether the first run's messages
 * are withdrawn.
 */
using Quill.Devices;
using Vantor.Devices;
using Zeph.Devices;
using Zeph.Startup;

namespace Zeph.Tests.Analytics;

public sealed class DeviceServiceTests
{
    [Fact]
    public void A_device_that_shows_messages_is_rid_of_the_last_runs_at_the_next_start()
    {
        using var folder = DataFolder.Temporary();
        var options = new AppOptions { DataPath = folder.PathOf("player") };
        var phone = new Phone();
        using (var game = Start())
        {
            var push = game.Get<PushNotificationService>();
            var now = game.App.Clock.UtcNow;
            push.ScheduleNotification("past", "past", now, TimeSpan.FromDays(1));
            push.ScheduleNotification("withdrawn", "withdrawn", now.AddHours(1));
            push.ScheduleNotification("kept", "kept", now.AddHours(1), TimeSpan.FromDays(1));
            push.CancelNotification("withdrawn");
            // "past" is already due and is not scheduled despite its daily repeat, while the
            // repeat of "kept" gives two messages. The filter leaves out messages of the game's
            // own.
            Assert.Equal(["kept", "kept"], phone.Texts.Values.Where(text => text is "past" or "withdrawn" or "kept"));
        }

        using var again = Start();
        Assert.DoesNotContain("kept", phone.Texts.Values);

        BootedGame Start() => new(new StartOptions(FirstContext.Menu), _ => App.Current.Device.PushMessages = phone, options);
    }

    [Fact]
    public void A_desktop_starts_without_online_services_and_keeps_no_messages()
    {
        using var game = new BootedGame(beforeTask: _ => App.Current.Device.OnlineServices = new BrokenServices());

        Assert.Null(game.Initializer.Failure);
        // Messages are still scheduled inside the service, but nothing is saved for a later run to
        // cancel.
        Assert.NotEmpty(game.Get<PushNotificationService>().Scheduled);
        Assert.False(File.Exists(game.App.Data.PathOf(AndroidPushNotificationService.SavedDataName)));
    }

    sealed class BrokenServices : IOnlineServices
    {
        public Operation Initialize(string environment) => throw new InvalidOperationException("There are none.");
    }

    sealed class Phone : IPushMessages
    {
        int _LastId;

        public Dictionary<string, string> Texts { get; } = [];
        public bool CanSend => true;

        /// <summary>
        /// The operation is never completed, so scheduling must not wait for the player's answer.
        /// </summary>
        public Operation<bool> AskPermission() => new();
        public void Cancel(string id) => Texts.Remove(id);
        public PushStatus StatusOf(string id) => PushStatus.Waiting;

        public string Schedule(string text, DateTime utc)
        {
            // Ids count up over both games, so cancelling an old one cannot hit a newer message.
            string id = $"{++_LastId}";
            Texts[id] = text;
            return id;
        }
    }
}

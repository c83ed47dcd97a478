using System.Text.Json;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using TamberLib.State.SaveSystem;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Promo;
using TamberLib.Trade.Shop;
using VantorDI;
using static TamberLib.State.Modules.SharedLogicException.SharedLogicExceptionType;

namespace Quill.Backend;

// A batch runs on a copy of the profile, which is stored only if every command has succeeded and the hash matches the game's.
public sealed partial class BackendServer
{
    /// <summary>How long a game may continue with the time of the last response.</summary>
    static readonly TimeSpan _ClockSlack = TimeSpan.FromMinutes(30);

    /// <summary>
    /// A failed command gets a code that makes the game drop its unsent commands; otherwise it would send them at every start.
    /// </summary>
    static ResponseException RefusalFor(Exception exception) => exception switch
    {
        ResponseException refusal => refusal,
        SharedLogicException { ExceptionType: LOST_COMMANDS } => new(ResponseCode.LOST_COMMANDS, exception.Message),
        SharedLogicException { ExceptionType: PROMO_CODE_ERROR } => new(ResponseCode.UNSUPPORTED_COMMANDS, "That code was not granted."),
        SharedLogicException { ExceptionType: WRONG_COMMANDS_ORDER } => new(ResponseCode.WRONG_COMMAND_ORDER),
        _ => new(ResponseCode.UNSUPPORTED_COMMANDS, $"A command has failed: {exception.GetType().Name}."),
    };

    void ProcessBatch(Account account, ProcessCommandsBatchRequest request, DataCollection envelope, Response response)
    {
        var batch = Serializer.Deserialize<CommandBatch?>(envelope.Data ?? []);
        if (batch is not { commandsList: [_, ..] commands } || commands.Contains(null!))
            throw new ResponseException(ResponseCode.WRONG_REQUEST_DATA);
        if (commands.Count != request.CommandCount)
            throw new ResponseException(ResponseCode.INVALID_COMMAND_COUNTER);

        // The game keeps the commands, and runs them again at its next start.
        if (batch.SharedLogicCrc != _Rules)
            throw new ResponseException(ResponseCode.WRONG_CLIENT_VERSION);

        byte[] profile = _Accounts.ProfileOf(account);
        try
        {
            Apply(account, profile, commands, _Archive.Find((int)batch.DefinitionsVersion), request.hashCode, envelope.State);
        }
        catch (ResponseException refusal)
        {
            LogAbout(account, $"A batch of player {account.ShortId} is refused with {refusal.ResponseCode}.", LogLevel.Warning);
            response.ActualUserProfile = _Accounts.ProfileOf(account);
            throw;
        }
    }

    void Apply(Account account, byte[] profile, List<Command> commands, Definitions defs, int hash, byte[]? gamesProfile)
    {
        var claims = _Promotions.BeginBatch(account);
        var features = new FeaturesCollection();
        features.AddFeature(new Feature<IPromoValidator>(claims));
        features.AddFeature(LeaderboardsController.FeatureFor(_Setup.Address));
        var replay = new CommandReplay(profile, defs, features);
        replay.Logic.GetModule<PromoModuleCommands>().OnActivatePromo.Subscribe((_, hasGiven) =>
        {
            if (!hasGiven)
                claims.GiveBack();
        });

        // The response to this batch was lost, or the backend stopped just before sending it.
        var news = commands.FindAll(command => command.SerialNumber > replay.Logic.CommandSerialNumber);
        if (news.Count == 0)
            return;

        var lastCommandTime = CheckTimes(account, news);
        string name = NameIn(replay.Logic);
        long moderatorUntil = ModeratorUntil(replay.Logic);
        var purse = _Prepayments.Open(account);
        var guard = new CommandGuard(defs, purse);
        try
        {
            replay.Run(commands, (command, record) => guard.Check(replay.Logic, command, record));
        }
        catch (Exception exception) when (exception is not (SaveException or OutOfMemoryException))
        {
            if (guard.RefusedReceipt is { TransactionID.Length: <= CommandGuard.MaxTransactionIdLength } receipt)
                CloseReceipt(receipt, account, profile);
            throw RefusalFor(exception);
        }

        var logic = replay.Logic;
        if (logic.GetStateControlHash() != hash)
        {
            var mismatch = StateComparison.Compare(logic, commands, gamesProfile);
            throw new ResponseException(ResponseCode.HASH_CHECK_FAILED, JsonSerializer.Serialize(mismatch));
        }

        Save(account with { LastCommandTime = lastCommandTime }, logic, guard, claims, purse);
        long newModeratorUntil = ModeratorUntil(logic);
        if (newModeratorUntil != moderatorUntil)
            _NewModerators[account.Id] = newModeratorUntil;
        string newName = NameIn(logic);
        if (newName != name)
            NoteNewName(account, name, newName);
    }

    /// <summary>
    /// No honest command is earlier than the last one, or later than the time its game was told. Commands that are too early can only be
    /// refused, which makes the game drop everything unsent. Commands that are too late may come from a game that continued alone while
    /// this server was down and its clock fell behind: they wait until the clock has caught up.
    /// </summary>
    /// <returns>The time of the last command, but never later than this clock.</returns>
    DateTime CheckTimes(Account account, List<Command> commands)
    {
        var now = Now;
        var latest = account.LatestTimeTold > now ? account.LatestTimeTold : now;
        if (commands.Exists(command => command.Timestamp > (latest + _ClockSlack).Ticks))
        {
            Log.Once(LogLevel.Warning, $"The commands of player {account.ShortId} are later than this server's clock, so they wait.");
            throw new NotYetException();
        }

        if (commands.Exists(command => command.Timestamp < (account.LastCommandTime - _ClockSlack).Ticks))
            throw new ResponseException(ResponseCode.UNSUPPORTED_COMMANDS, "A command is earlier than the last one.");
        long last = Math.Max(account.LastCommandTime.Ticks, commands.Max(command => command.Timestamp));
        return new DateTime(Math.Min(last, now.Ticks), DateTimeKind.Utc);
    }

    /// <summary>
    /// The store delivers the purchase again at every start until the profile has the receipt, so a refused purchase would lock its buyer
    /// out for good. No money is lost, because the test store takes none.
    /// </summary>
    void CloseReceipt(VantorPurchaseReceipt receipt, Account account, byte[] profile)
    {
        var logic = new CommandReplay(profile, _Defs).Logic;
        logic.GetModule<IAPShopModule>().Close(receipt);
        _Accounts.Save(account, logic.SerializedState);
    }

    void Save(Account account, ISharedLogic logic, CommandGuard guard, Promotions.Claims claims, Prepayments.Purse purse)
    {
        const int MaxProfileBytes = 1024 * 1024;
        byte[] profile = logic.SerializedState;
        if (profile.Length > MaxProfileBytes)
            throw new ResponseException(ResponseCode.USER_STATE_SIZE_OVERFLOW);

        _Database.Change(_ =>
        {
            _Accounts.Save(account, profile);
            claims.UseUp();
            purse.Save();
            _Profiles.Publish(logic);
            if (guard.HasSeenReset)
                Leaderboards.Remove(account.Id);
            Leaderboards.Enter(logic);
        });
    }
}

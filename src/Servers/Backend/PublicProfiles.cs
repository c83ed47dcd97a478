/*
 * Stores serialized profiles in the PublicProfile table, each with the id of its creator, and
 * answers calls that read or write them. Publish writes a player's own row from their game state.
 * Answer decodes a call and either looks up the ids or hands the profiles to PutBots, which checks
 * ownership and limits.
 */
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Modules;

namespace Quill.Backend;

/// <summary>
/// What players may see of each other. A player's profile is made from their state; they can write only those of their bots.
/// </summary>
public sealed class PublicProfiles(BackendDatabase database)
{
    const int IdBytes = 16, MaxAsked = 200, MaxBotsPerPlayer = 32, MaxBotBytes = 4096;

    /// <summary>
    /// The player's id fills both Id and CreatedBy, which is how the cleanup in PutBots tells this
    /// row from those of bots.
    /// </summary>
    public void Publish(ISharedLogic logic) => database.Change(db => db.Run(
        "insert or replace into PublicProfile values ($1, $1, $2)", logic.PlayerId, Serializer.Serialize(DtoStateUtils.CreateDTO(logic))));

    public byte[]? Answer(Account account, TypedApiCall call)
    {
        switch (call.Type)
        {
            // The ids arrive joined in one array, so 32 bytes are two ids, while 40 bytes match no
            // case and are refused.
            case ProfileCalls.Get when Serializer.Deserialize<byte[]?>(call.Data ?? []) is { } ids && ids.Length % IdBytes == 0:
                var players = ids.Chunk(IdBytes).Take(MaxAsked).Select(id => new Guid(id)).Distinct();
                return Serializer.Serialize(players.Select(Find).OfType<ProfileDTO>().ToArray());
            case ProfileCalls.Put when Serializer.Deserialize<ProfileDTO?[]?>(call.Data ?? []) is { Length: <= MaxBotsPerPlayer } profiles:
                PutBots(account, profiles.OfType<ProfileDTO>().Where(profile => profile.PlayerId != account.Id));
                return null;
            default:
                throw new ResponseException(ResponseCode.WRONG_REQUEST_DATA);
        }
    }

    ProfileDTO? Find(Guid id) => database.Read(db => db.QueryScalar("select Data from PublicProfile where Id = $1", id)) is byte[] data
        ? Serializer.Deserialize<ProfileDTO>(data)
        : null;

    void PutBots(Account account, IEnumerable<ProfileDTO> bots) => database.Change(db =>
    {
        foreach (var bot in bots)
        {
            bot.CreatedBy = account.Id;
            byte[] data = Serializer.Serialize(bot);
            // An id is also taken if it belongs to a player who has no published profile yet.
            bool isAnothers =
                db.QueryScalar("select 1 from PublicProfile where Id = $1 and CreatedBy <> $2", bot.PlayerId, account.Id) is not null
                || db.QueryScalar("select 1 from Player where Id = $1", bot.PlayerId) is not null;
            if (!bot.IsBot || isAnothers || data.Length > MaxBotBytes)
                throw new ResponseException(ResponseCode.WRONG_REQUEST_DATA, "A player can write only the profiles of their own bots.");
            db.Run("insert or replace into PublicProfile values ($1, $2, $3)", bot.PlayerId, account.Id, data);
        }

        // A replaced row gets a new rowid, so the highest ones were written last. With 30 bots
        // stored and 5 new ones put, the 3 lowest go. A limit of -1 means no limit.
        db.Run("""
            delete from PublicProfile where rowid in
                (select rowid from PublicProfile where CreatedBy = $1 and Id <> $1 order by rowid desc limit -1 offset $2)
            """, account.Id, MaxBotsPerPlayer);
    });
}

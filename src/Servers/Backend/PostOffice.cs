using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using TamberLib.Remote.Backend;
using TamberLib.Tables;
using TamberLib.Tables.Defs;

namespace Quill.Backend;

/// <summary>
/// Delivers letters. Games do not acknowledge them, so each letter goes into the response to the first request after it was written, and to
/// repeats of that request. A letter whose gift was not taken is delivered again in the player's next session.
/// </summary>
public sealed class PostOffice(BackendDatabase database, OrdersFile orders, Promotions promotions, Definitions defs, TimeProvider time)
{
    const string FindDelivery = "select 1 from Delivery where (PlayerId, LetterId, SessionId, RequestNumber) = ($1, $2, $3, $4)";

    public ServerMessagesInbox Collect(Account account, Request header)
    {
        var inbox = new ServerMessagesInbox();
        database.Change(db =>
        {
            foreach (var letter in orders.Current.Mail.Where(letter => letter.To?.Matches(account.Id, account.ShortId) ?? true))
            {
                object[] delivery = [account.Id, letter.Id, account.SessionId, header.SerialNumber];
                var (message, text) = Open(letter);
                if (text is not null && !IsDue(text))
                    continue;
                var gift = text?.Gift;
                if (gift is not null && promotions.IsWaiting(account, gift.Code))
                    db.Run("delete from Delivery where PlayerId = $1 and LetterId = $2 and SessionId <> $3", delivery[..3]);
                db.Run("insert or ignore into Delivery values ($1, $2, $3, $4)", delivery);
                if (db.QueryScalar(FindDelivery, delivery) is not 1L)
                    continue;
                inbox.Messages.Add(message);
                if (gift is not null)
                    promotions.Grant(account, header, gift);
            }
        });
        return inbox;
    }

    /// <summary>The attachment of a letter; null if there is none.</summary>
    /// <exception cref="JsonException">The letter contains a mistake.</exception>
    public static Gift? GiftOf(Letter letter) => Open(letter).Text?.Gift;

    /// <summary>Outside a holiday no game accepts its tokens, so such a letter would come again at every start.</summary>
    bool IsDue(LocalizedMessage text)
    {
        var now = time.GetUtcNow().UtcDateTime;
        bool hasTokens = text.CustomRewards?.Any(reward => reward.Id == CurrencyConstants.HolidayCurrencyItemId) ?? false;
        return text.DeliveryDate.ToUniversalTime() <= now
            && (!hasTokens || defs.HolidayEventDefs.Exists(holiday => holiday.IsActiveAt(now)));
    }

    /// <summary>
    /// Reads a letter like the rest of its file and serializes it again, because the game accepts neither comments nor trailing commas. A
    /// gift has the same id as its letter.
    /// </summary>
    static (ServerMessage Message, LocalizedMessage? Text) Open(Letter letter)
    {
        if (letter.Type != nameof(LocalizedMessage))
            return (new ServerMessage { MessageType = letter.Type, Data = JsonSerializer.SerializeToUtf8Bytes(letter.Data) }, null);

        var text = letter.Data.Deserialize<LocalizedMessage>(ContentJson.Options) ?? throw new JsonException("its data is missing");
        if (text.Gift is not null)
            text.Id = BinaryPrimitives.ReadInt64LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(letter.Id)));
        return (text.ToServerMessage(), text);
    }
}

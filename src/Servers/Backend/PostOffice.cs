using System.Text;
using TamberLib.Backend;

namespace Quill.Backend;

/// <summary>Hands out letters. Games acknowledge none, so each goes to the first request that finds it, and to its repeats.</summary>
public sealed class PostOffice(BackendDatabase database, OrdersFile orders)
{
    const string IsThisRequests = "select 1 from Delivery where (PlayerId, LetterId, SessionId, RequestNumber) = ($1, $2, $3, $4)";

    public ServerMessagesInbox Collect(Account account, Request header)
    {
        var inbox = new ServerMessagesInbox();
        database.Change(db =>
        {
            foreach (var letter in orders.Current.Mail.Where(letter => letter.To is null || letter.To == account.ShortId))
            {
                object[] delivery = [account.Id, letter.Id, account.SessionId, header.SerialNumber];
                db.Run("insert or ignore into Delivery values ($1, $2, $3, $4)", delivery);
                if (db.Ask(IsThisRequests, delivery) is 1L)
                    inbox.Messages.Add(MessageOf(letter));
            }
        });
        return inbox;
    }

    static ServerMessage MessageOf(Letter letter) =>
        new() { MessageType = letter.Type, Data = Encoding.UTF8.GetBytes(letter.Data.GetRawText()) };
}

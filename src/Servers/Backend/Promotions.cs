using TamberLib.Remote.Backend;
using TamberLib.Trade.Promo;

namespace Quill.Backend;

/// <summary>Promo codes. The backend grants a code, the game responds with a command, and that command uses up the grant.</summary>
public sealed class Promotions(BackendDatabase database, OrdersFile orders)
{
    public UsePromoResponse Redeem(Account account, Request header)
    {
        var promo = orders.Current.PromoCodes.Find(each => each.Code.Equals(header.UsePromo!.Promo, StringComparison.OrdinalIgnoreCase));
        if (promo is null)
            return new UsePromoResponse { PromoResponseCode = PromoCodeResponseCode.NO_PROMO };

        var answer = new UsePromoResponse();
        database.Change(db =>
        {
            var gift = promo.Gift;

            // An unused grant is given again to repeats of its own request, whose response was lost, and in later sessions.
            object? isSpent = db.QueryScalar(
                "select IsUsed or (SessionId = $3 and RequestNumber <> $4) from Redemption where Code = $1 and PlayerId = $2",
                gift.Code, account.Id, account.SessionId, header.SerialNumber);
            if (isSpent is 1L)
            {
                answer.PromoResponseCode = PromoCodeResponseCode.ALREADY;
                return;
            }

            if (isSpent is null && (long)db.QueryScalar("select count(*) from Redemption where Code = $1", gift.Code)! >= promo.Limit)
            {
                answer.PromoResponseCode = PromoCodeResponseCode.LIMIT_MAX;
                return;
            }

            answer.PromoResponseCode = PromoCodeResponseCode.ACTIVATED;
            (answer.PromoCode, answer.Function, answer.Parameter) = gift;
            Grant(account, header, gift);
        });
        return answer;
    }

    /// <summary>Allows the player's game to execute the function once.</summary>
    public void Grant(Account account, Request header, Gift gift) => database.Change(db =>
        db.Run("insert or replace into Redemption values ($1, $2, $3, $4, $5, $6, 0)",
            gift.Code, account.Id, account.SessionId, header.SerialNumber, gift.Function, gift.Parameter));

    /// <summary>Whether the player has an unused grant for this code.</summary>
    public bool IsWaiting(Account account, string code) => database.Read(db =>
        db.QueryScalar("select 1 from Redemption where Code = $1 and PlayerId = $2 and not IsUsed", code, account.Id)) is not null;

    public Claims BeginBatch(Account account) => new(database, account);

    /// <summary>The grants used by the commands of one batch.</summary>
    public sealed class Claims(BackendDatabase database, Account account) : IPromoValidator
    {
        readonly HashSet<string> _Codes = [], _GivenBack = [];
        string? _Last;

        public bool Validate(string promoCode, string function, string parameter, Guid userId)
        {
            _Last = promoCode;
            return _Codes.Add(promoCode) && database.Read(db => db.QueryScalar(
                "select 1 from Redemption where Code = $1 and PlayerId = $2 and Function = $3 and Parameter = $4 and not IsUsed",
                promoCode, account.Id, function, parameter)) is not null;
        }

        /// <summary>
        /// The last grant gave nothing, for example because the player cannot afford the pack yet. The code may be entered again.
        /// </summary>
        public void GiveBack() => _GivenBack.Add(_Last!);

        public void UseUp() => database.Change(db =>
        {
            foreach (string code in _Codes)
            {
                string outcome = _GivenBack.Contains(code) ? "SessionId = 0" : "IsUsed = 1";
                db.Run($"update Redemption set {outcome} where Code = $1 and PlayerId = $2", code, account.Id);
            }
        });
    }
}

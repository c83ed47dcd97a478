namespace Quill.Backend;

/// <summary>
/// Some commands cost nothing themselves: their price is a shop item without contents, which is bought just before. Unused prepayments are
/// stored here, since the two commands may come in different batches.
/// </summary>
public sealed class Prepayments(BackendDatabase database)
{
    public Purse Open(Account account) => new(database, account);

    /// <summary>The prepayments of one player during one batch.</summary>
    public sealed class Purse(BackendDatabase database, Account account)
    {
        readonly Dictionary<string, long> _Counts = [];

        public void Add(string priceId) => _Counts[priceId] = CountOf(priceId) + 1;

        /// <summary>Returns false and takes nothing if the price has not been paid.</summary>
        public bool TryTake(string priceId)
        {
            long count = CountOf(priceId);
            _Counts[priceId] = Math.Max(0, count - 1);
            return count > 0;
        }

        public void Save() => database.Change(db =>
        {
            foreach (var (priceId, count) in _Counts)
                db.Run("insert or replace into Prepayment values ($1, $2, $3)", account.Id, priceId, count);
        });

        long CountOf(string priceId)
        {
            const string Kept = "select Count from Prepayment where (PlayerId, PriceId) = ($1, $2)";
            return _Counts.TryGetValue(priceId, out long count)
                ? count
                : (long)(database.Read(db => db.QueryScalar(Kept, account.Id, priceId)) ?? 0L);
        }
    }
}

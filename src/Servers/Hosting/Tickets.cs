using System.Buffers.Binary;
using System.Buffers.Text;
using System.Security.Cryptography;

namespace Quill.Hosting;

/// <summary>
/// Proofs of a player's identity. The backend issues one at login, and every server with the same key can check it without asking the
/// backend. A player's id proves nothing: chat and rooms show it to everybody.
/// </summary>
public sealed class Tickets(byte[] key, TimeProvider time)
{
    public const string KeyFile = "ticket.key";

    const int KeyBytes = 32, IdBytes = 16, ModeratorAt = IdBytes + sizeof(long), ClaimBytes = ModeratorAt + sizeof(long);
    const int TicketBytes = ClaimBytes + HMACSHA256.HashSizeInBytes;

    /// <summary>
    /// Much longer than the time until the next ticket, which a game may get late because it was offline or its machine was asleep.
    /// </summary>
    static readonly TimeSpan _Life = TimeSpan.FromDays(7);

    /// <summary>
    /// Whether a player's tickets are no longer valid. Only a backend in the same process can tell the other servers; otherwise a ticket
    /// just expires.
    /// </summary>
    public Func<Guid, bool> IsBanned { get; set; } = _ => false;

    /// <summary>
    /// Until when a player is a moderator, in ticks, if that was granted after their ticket was issued. Only a backend in the same process
    /// can tell.
    /// </summary>
    public Func<Guid, long> ModeratorUntil { get; set; } = _ => 0;

    /// <summary>
    /// Creates the key at the first start, readable only by this user. Servers on other machines need a copy of its file.
    /// </summary>
    public static Tickets LoadOrCreate(DataFolder data)
    {
        string path = data.PathOf(KeyFile);
        try
        {
            if (!File.Exists(path))
                SafeFile.WriteSecret(path, RandomNumberGenerator.GetBytes(KeyBytes));
            return SafeFile.Retry(() => File.ReadAllBytes(path)) is { Length: KeyBytes } key
                ? new Tickets(key, TimeProvider.System)
                : throw new PlainException($"{path} is damaged. Delete it, and the servers make a new key.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new PlainException($"The servers cannot read or write their key: {exception.Message}");
        }
    }

    public string Issue(Guid playerId, long moderatorUntilTicks = 0)
    {
        Span<byte> ticket = stackalloc byte[TicketBytes];
        playerId.TryWriteBytes(ticket);
        BinaryPrimitives.WriteInt64LittleEndian(ticket[IdBytes..], (time.GetUtcNow() + _Life).UtcTicks);
        BinaryPrimitives.WriteInt64LittleEndian(ticket[ModeratorAt..], moderatorUntilTicks);
        HMACSHA256.HashData(key, ticket[..ClaimBytes], ticket[ClaimBytes..]);
        return Base64Url.EncodeToString(ticket);
    }

    /// <summary>The ticket's owner; null if it is forged, damaged or too old, or if the player is banned.</summary>
    public Guid? OwnerOf(string? ticket) => Read(ticket)?.PlayerId;

    /// <inheritdoc cref="OwnerOf"/>
    public TicketClaim? Read(string? ticket)
    {
        if (!Base64Url.IsValid(ticket, out int length) || length != TicketBytes)
            return null;
        ReadOnlySpan<byte> bytes = Base64Url.DecodeFromChars(ticket);
        bool isOurs = CryptographicOperations.FixedTimeEquals(HMACSHA256.HashData(key, bytes[..ClaimBytes]), bytes[ClaimBytes..]);
        bool isFresh = BinaryPrimitives.ReadInt64LittleEndian(bytes[IdBytes..]) > time.GetUtcNow().UtcTicks;
        long moderatorUntil = BinaryPrimitives.ReadInt64LittleEndian(bytes[ModeratorAt..]);
        var player = new Guid(bytes[..IdBytes]);
        return isOurs && isFresh && !IsBanned(player) ? new TicketClaim(player, moderatorUntil) : null;
    }
}

/// <summary>The data that the backend guarantees.</summary>
public sealed record TicketClaim(Guid PlayerId, long ModeratorUntilTicks);

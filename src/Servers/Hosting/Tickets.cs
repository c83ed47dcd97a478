using System.Buffers.Binary;
using System.Buffers.Text;
using System.Security.Cryptography;

namespace Quill.Hosting;

/// <summary>
/// Proofs of who a player is. The backend gives one at the login, and every server that has the same key can check it without asking.
/// A player's id is no proof: chat and rooms show it to everybody.
/// </summary>
public sealed class Tickets(byte[] key, TimeProvider time)
{
    public const string KeyFile = "ticket.key";

    const int KeyBytes = 32, IdBytes = 16, ModeratorAt = IdBytes + sizeof(long), ClaimBytes = ModeratorAt + sizeof(long);
    const int TicketBytes = ClaimBytes + HMACSHA256.HashSizeInBytes;

    /// <summary>Much longer than until the next one, which a game may get late: it had no line, or its machine slept.</summary>
    static readonly TimeSpan _Life = TimeSpan.FromDays(7);

    /// <summary>
    /// Whose tickets no longer count. Only a backend in the same process can tell the other servers; else a ticket just runs out.
    /// </summary>
    public Func<Guid, bool> IsBanned { get; set; } = _ => false;

    /// <summary>Until when a player moderates, in ticks, if that was granted after their ticket. It is told in the same way.</summary>
    public Func<Guid, long> ModeratorUntil { get; set; } = _ => 0;

    /// <summary>Makes the key at the first start, for this user's eyes only. Servers on other machines need a copy of its file.</summary>
    public static Tickets In(DataFolder data)
    {
        string path = data.PathOf(KeyFile);
        try
        {
            if (!File.Exists(path))
                SafeFile.WriteSecret(path, RandomNumberGenerator.GetBytes(KeyBytes));
        }
        catch (IOException exception)
        {
            throw new PlainException($"The servers cannot keep their key: {exception.Message}");
        }

        return File.ReadAllBytes(path) is { Length: KeyBytes } key
            ? new Tickets(key, TimeProvider.System)
            : throw new PlainException($"{path} is damaged. Delete it, and the servers make a new key.");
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

    /// <summary>Whose it is; nobody's if it is forged, mangled or too old, or its player is banned.</summary>
    public Guid? Check(string? ticket) => Read(ticket)?.PlayerId;

    /// <inheritdoc cref="Check"/>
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

/// <summary>What the backend vouches for.</summary>
public sealed record TicketClaim(Guid PlayerId, long ModeratorUntilTicks);

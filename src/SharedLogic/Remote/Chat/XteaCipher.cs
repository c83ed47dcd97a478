/*
 * Encrypts and decrypts byte messages with a 16-byte key that the constructor splits into four
 * big-endian words. Encrypt pads a copy and Decrypt strips the padding; both pass ChangeBlocks the
 * function that transforms one block. The key words never change afterwards, and the input is left
 * untouched.
 */
using System.Buffers.Binary;

namespace TamberLib.Remote.Chat;

/// <summary>XTEA over whole messages, block by block. The last byte of the padding contains its length.</summary>
public sealed class XteaCipher
{
    const int KeyBytes = 16, BlockBytes = 8, Rounds = 32;
    const uint Delta = 0x9E3779B9;

    readonly uint[] _Key;

    public XteaCipher(byte[] key)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(key.Length, KeyBytes);
        _Key = [.. key.Chunk(sizeof(uint)).Select(word => BinaryPrimitives.ReadUInt32BigEndian(word))];
    }

    public byte[] Encrypt(ReadOnlySpan<byte> plain)
    {
        // Between 1 and 8: five bytes get three more, while eight get a whole extra block, so the
        // last byte is padding even then.
        int padding = BlockBytes - plain.Length % BlockBytes;
        byte[] bytes = [.. plain, .. Enumerable.Repeat((byte)padding, padding)];
        ChangeBlocks(bytes, EncryptBlock);
        return bytes;
    }

    /// <summary>Null for bytes that cannot have come from <see cref="Encrypt"/>.</summary>
    public byte[]? Decrypt(ReadOnlySpan<byte> secret)
    {
        if (secret.Length == 0 || secret.Length % BlockBytes != 0)
            return null;
        byte[] bytes = secret.ToArray();
        ChangeBlocks(bytes, DecryptBlock);
        return bytes[^1] is > 0 and <= BlockBytes ? bytes[..^bytes[^1]] : null;
    }

    /// <summary>
    /// Works in place; the length must be a multiple of 8, or reading the last block throws.
    /// </summary>
    static void ChangeBlocks(Span<byte> bytes, Func<uint, uint, (uint High, uint Low)> change)
    {
        while (bytes.Length > 0)
        {
            ulong block = BinaryPrimitives.ReadUInt64BigEndian(bytes);
            var (high, low) = change((uint)(block >> 32), (uint)block);
            BinaryPrimitives.WriteUInt64BigEndian(bytes, ((ulong)high << 32) | low);
            bytes = bytes[BlockBytes..];
        }
    }

    static uint Mixed(uint half) => ((half << 4) ^ (half >> 5)) + half;

    (uint, uint) EncryptBlock(uint high, uint low)
    {
        uint sum = 0;
        for (int round = 0; round < Rounds; round++)
        {
            high += Mixed(low) ^ (sum + _Key[sum & 3]);
            // Advances between the two halves, so each picks its key word from a different sum;
            // decryption undoes these steps in reverse.
            sum += Delta;
            low += Mixed(high) ^ (sum + _Key[(sum >> 11) & 3]);
        }
        return (high, low);
    }

    (uint, uint) DecryptBlock(uint high, uint low)
    {
        // The sum after the last encryption round, wrapped to 32 bits: 0xC6EF3720.
        uint sum = unchecked(Delta * Rounds);
        for (int round = 0; round < Rounds; round++)
        {
            low -= Mixed(high) ^ (sum + _Key[(sum >> 11) & 3]);
            sum -= Delta;
            high -= Mixed(low) ^ (sum + _Key[sum & 3]);
        }
        return (high, low);
    }
}

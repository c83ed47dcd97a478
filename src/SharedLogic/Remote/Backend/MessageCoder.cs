using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace TamberLib.Remote.Backend;

/// <summary>Signs bytes and texts with a keyed MD5 digest. This detects damage, but it does not stop anybody who has the game.</summary>
/// <param name="authKey">32 hexadecimal digits.</param>
public sealed class MessageCoder(string authKey)
{
    public const int SignatureLength = MD5.HashSizeInBytes;

    readonly byte[] _Key = ConvertHexStringToByteArray(authKey);

    public static byte[] ConvertHexStringToByteArray(string hexString) => hexString.Length % 2 == 0
        ? Convert.FromHexString(hexString)
        : throw new ArgumentException($"The binary key cannot have an odd number of digits: {hexString}");

    /// <summary>The part after the signature.</summary>
    public static byte[] GetData(byte[] signedData) => signedData.Length > SignatureLength ? signedData[SignatureLength..] : [];

    public byte[] AddSignature(ReadOnlySpan<byte> data) => [.. Digest(data), .. data];

    public bool CheckSignature(ReadOnlySpan<byte> signedData) =>
        signedData.Length >= SignatureLength && signedData[..SignatureLength].SequenceEqual(Digest(signedData[SignatureLength..]));

    /// <summary>The text, a colon and the signature.</summary>
    [return: NotNullIfNotNull(nameof(str))]
    public string? SignString(string? str) => str is null ? null : $"{str}:{SignStringImpl(str)}";

    public string SignStringImpl(string str) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(str + authKey)));

    public bool CheckStringSignature(string str, out string originalString)
    {
        int colon = str.LastIndexOf(':');
        originalString = colon < 0 ? "" : str[..colon];
        return SignString(originalString) == str;
    }

    byte[] Digest(ReadOnlySpan<byte> data)
    {
        using var md5 = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        md5.AppendData(_Key);
        md5.AppendData(data);
        return md5.GetHashAndReset();
    }
}

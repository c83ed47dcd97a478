using System.Text;

namespace Vantor;

/// <summary>A content file as it is.</summary>
public sealed record TextAsset(string Name, byte[] Bytes)
{
    public string Text => Encoding.UTF8.GetString(Bytes);
}

namespace Vantor;

/// <summary>A plain text of the content.</summary>
public sealed record TextAsset(string Text);

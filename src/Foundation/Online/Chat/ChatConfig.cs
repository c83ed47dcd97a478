namespace Zeph.Online.Chat;

/// <summary>The limits of the chat.</summary>
[NotBuilt, ContentKind]
public sealed class ChatConfig : DataAsset;

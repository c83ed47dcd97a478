namespace Zeph.Online.Backend;

/// <summary>Fetches the profiles of those who write in the chat.</summary>
[NotBuilt]
public sealed class PreloadChatPlayerProfilesService;

using Quill.Online.Backend;

namespace Zeph.Online.Backend;

/// <summary>Logs in with the account of a mobile store.</summary>
[NotBuilt]
public sealed class GooglePlayLoginProvider : SocialLoginProvider;

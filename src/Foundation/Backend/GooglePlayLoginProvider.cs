using Quill.Backend;

namespace Zeph.Backend;

/// <summary>Logs in with the account of a mobile store.</summary>
[NotBuilt]
public sealed class GooglePlayLoginProvider : SocialLoginProvider;

using Quill.Online.Backend;

namespace Zeph.Online.Backend;

/// <summary>Logs in with the backend or from the local profile.</summary>
[NotBuilt]
public sealed class LoginService : ILoginService;

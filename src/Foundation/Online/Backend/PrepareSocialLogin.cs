using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Prepares the login with the platform's account.</summary>
[NotBuilt]
public sealed class PrepareSocialLogin : NotBuiltTask;

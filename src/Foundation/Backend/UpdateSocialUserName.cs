using Zeph.Startup;

namespace Zeph.Backend;

/// <summary>Takes the nickname from the platform's account.</summary>
[NotBuilt]
public sealed class UpdateSocialUserName : NotBuiltTask;

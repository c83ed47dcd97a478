using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Takes the nickname from the platform's account.</summary>
[NotBuilt]
public sealed class UpdateSocialUserName : NotBuiltTask;

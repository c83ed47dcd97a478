using Zeph.Hosting;

namespace Zeph.Rendering;

/// <summary>Registers what builds one kind of preview.</summary>
[NotBuilt]
public sealed class RegisterPreviewConstructor<TConstructor, TDescriptor, TPreview> : NotBuiltTask;

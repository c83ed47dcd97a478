using Quill.Tasks;
using Vantor.Drawing;
using Zeph.Models;

namespace Quill.Rendering.Previews;

/// <summary>Describes what a picture shows.</summary>
public interface IPreviewDescriptor
{
    /// <summary>The id under which the picture is kept, in memory and on disk.</summary>
    string UniqueId { get; }
}

/// <summary>Builds in the studio what one type of descriptor describes.</summary>
public interface IPreviewConstructor<in TDescriptor> where TDescriptor : IPreviewDescriptor
{
    void Construct(TDescriptor descriptor, PreviewRenderSetup setup);
}

/// <summary>The studio for one picture. The camera frames all models under the host.</summary>
public sealed class PreviewRenderSetup(SceneObject itemHost)
{
    /// <summary>Inactive, so that the world's cameras never see its contents.</summary>
    public SceneObject ItemHost => itemHost;

    public Material Material { get; set; } = ModelMaterials.Solid;

    /// <summary>Above 1 for pictures that are also shown large.</summary>
    public float Magnification { get; set; } = 1;

    /// <summary>Picks the points of the models that are framed; the rest fades out to left and right. Null frames all.</summary>
    public Predicate<Vector3>? CloseUp { get; set; }

    /// <summary>Where the camera looks.</summary>
    public Quaternion CameraArm { get; private set; } = Quaternion.Identity;

    /// <summary>In degrees: at 0 and 0 the camera looks along +z, and a positive vertical angle looks down.</summary>
    public void SetCameraArmRotation(float horizontal, float vertical) => CameraArm = Rotations.Euler(vertical, horizontal, 0);
}

/// <summary>Registers the constructor for one type of picture.</summary>
public sealed class RegisterPreviewConstructor<TConstructor, TDescriptor> : AutoCompletedTask
    where TConstructor : IPreviewConstructor<TDescriptor>, new()
    where TDescriptor : IPreviewDescriptor
{
    [Dependency] readonly PreviewRenderProcessor _PreviewRenderProcessor = null!;

    protected override void AutoCompletedRun() => _PreviewRenderProcessor.RegisterItemConstructor(new TConstructor());
}

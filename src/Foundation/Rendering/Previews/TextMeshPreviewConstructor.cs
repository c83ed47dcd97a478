/*
 * Turns a text into the model for its preview picture. The descriptor carries the words, and the
 * constructor gives the setup a source that embosses their outline into a mesh.
 */
using Quill.Rendering.Previews;
using Vantor.Interface;
using Zeph.Models;
using Zeph.Models.Building;
using Zeph.Models.Studio;

namespace Zeph.Rendering.Previews;

/// <summary>The picture of a few words in raised metal letters.</summary>
public sealed record TextMeshDescriptor(string Text) : IPreviewDescriptor
{
    /// <summary>
    /// PreviewService keys its pictures and files by this id, so it has to contain the whole text.
    /// </summary>
    public string UniqueId => "text_mesh_" + Text;
}

public sealed class TextMeshPreviewConstructor : IPreviewConstructor<TextMeshDescriptor>
{
    const float Depth = 0.05f;

    public void Construct(TextMeshDescriptor descriptor, PreviewRenderSetup setup)
    {
        setup.ItemHost.Add(new ModelView { Source = () => Build(descriptor.Text) });
        setup.Material = Valuables.Material;
    }

    static Model Build(string text)
    {
        var mesh = new MeshBuilder();
        mesh.Emboss(new Finish(Palette.Paid.ToLinear().Rgb), Outline.OfText(text), size: 1, Depth);
        return new Model(mesh.Build());
    }
}

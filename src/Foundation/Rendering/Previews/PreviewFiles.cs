using Vantor.Drawing;

namespace Quill.Rendering.Previews;

/// <summary>The pictures on disk, one file each, with the version in its name. Any thread may use it.</summary>
/// <remarks>All can be rendered again: a file that cannot be read counts as missing, and a failure to write one is ignored.</remarks>
public sealed class PreviewFiles(string folder, int version)
{
    public const string FolderName = "Previews";

    /// <summary>An id may be any text, even a path.</summary>
    public string PathOf(string id) => Path.Combine(folder, $"{Uri.EscapeDataString(id)}.{version}.png");

    public Texture? Load(string id)
    {
        try
        {
            return File.Exists(PathOf(id)) ? Pictures.Decode(File.ReadAllBytes(PathOf(id)), id) : null;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Info($"The picture of '{id}' is rendered again: {exception.Message}");
            return null;
        }
    }

    public void Save(string id, Texture picture)
    {
        try
        {
            Directory.CreateDirectory(folder);
            SafeFile.WriteBytes(PathOf(id), picture.EncodePng());
            for (int older = 1; older < version; older++)
                File.Delete(new PreviewFiles(folder, older).PathOf(id));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or PlainException)
        {
            Log.Once(LogLevel.Warning, $"Pictures cannot be kept in {folder}, and will be rendered at each start.");
        }
    }
}

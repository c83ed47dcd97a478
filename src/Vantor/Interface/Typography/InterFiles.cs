using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;

namespace Vantor.Interface;

/// <summary>Takes the font files of Inter out of the library in which their package ships them, without loading its code.</summary>
static class InterFiles
{
    public static byte[] Read(FontWeight weight)
    {
        string path = Path.Combine(AppContext.BaseDirectory, "Inter.fonts");
        using var library = new PEReader(File.OpenRead(path));
        var metadata = library.GetMetadataReader();
        var resource = metadata.GetManifestResource(metadata.ManifestResources.Single());
        int start = library.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress + (int)resource.Offset;

        // The resource is an archive: the length of its index, the index (version, count, entries), then the files.
        var archive = library.GetSectionData(start + sizeof(int)).GetReader();
        int filesStart = archive.ReadInt32() + sizeof(int);
        archive.ReadInt32();
        for (int left = archive.ReadInt32(); left > 0; left--)
        {
            string name = archive.ReadUTF8(archive.ReadByte());
            int offset = archive.ReadInt32();
            int length = archive.ReadInt32();
            if (!name.EndsWith($"/Inter-{weight}.ttf", StringComparison.Ordinal))
                continue;

            archive.Offset = filesStart + offset;
            return archive.ReadBytes(length);
        }

        throw new InvalidDataException($"{path} holds no Inter {weight}. Build the game again.");
    }
}

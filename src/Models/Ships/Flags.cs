namespace Zeph.Models.Ships;

static class Flags
{
    /// <summary>A navy's flag, its colour over a black hem with a white end, blown astern from the top of its hoist.</summary>
    public static void Ensign(MeshBuilder mesh, PaintScheme paint, Vector3 head, float length)
    {
        const float End = 0.75f, Hem = 0.2f, Field = 0.4f;
        var fly = new Vector3(0.12f, -0.12f, -1) * length;
        var hem = head - Vector3.UnitY * Field * length;
        mesh.Cloth(new Finish(paint.Accent.Color), head, Field * length, fly * End, Field * length, end: End);
        mesh.Cloth(Finish.White, head + fly * End, Field * length, fly * (1 - End), Field * length, folds: 2, start: End);
        mesh.Cloth(Finish.Soot, hem, Hem * length, fly, Hem * length);
    }
}

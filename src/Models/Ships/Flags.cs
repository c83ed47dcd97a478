using Zeph.Models.Building;

namespace Zeph.Models.Ships;

static class Flags
{
    /// <summary>A navy's flag, its colour over a black hem, blown astern from the top of its hoist.</summary>
    public static void Ensign(MeshBuilder mesh, PaintScheme paint, Vector3 head, float length)
    {
        const int Folds = 4;
        var stripeHeight = Vector3.UnitY * length * 0.2f;
        for (int stripe = 0; stripe < 3; stripe++)
        {
            for (int fold = 0; fold < Folds; fold++)
            {
                Vector3 from = Edge(fold) - stripeHeight * stripe, to = Edge(fold + 1) - stripeHeight * stripe;
                var field = stripe == 2 ? Finish.Soot : fold == Folds - 1 ? Finish.White : paint.Accent;
                mesh.Sheet(field, from, to, to - stripeHeight, from - stripeHeight);
            }
        }

        Vector3 Edge(int fold) =>
            head + new Vector3(0.1f * MathF.Sin(fold * 1.9f) + 0.06f * fold, -0.04f * fold, -fold / (float)Folds) * length;
    }
}

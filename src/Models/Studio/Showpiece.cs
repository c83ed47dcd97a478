using Vantor.Drawing;

namespace Zeph.Models.Studio;

/// <summary>
/// A group of models, taken out of the scene to be drawn alone. It is collected on the frame's thread; <see cref="Make"/> can then run on
/// any thread.
/// </summary>
public sealed class Showpiece
{
    const int SolidPart = 0, RailingPart = 1;

    /// <summary>The angle, in degrees, at which rotors and radars stand, so that no blade points straight at the camera.</summary>
    const float RestingTurn = 32;

    readonly List<(Func<Model> Source, Matrix4x4 Place, CamouflagePaint? Paint)> _Sources;
    readonly List<(Model Model, Matrix4x4 Place, CamouflagePaint? Paint)> _Pieces = [];

    /// <summary>Takes every model below the object, which may be inactive and may be destroyed afterwards.</summary>
    public Showpiece(SceneObject root) => _Sources =
    [
        .. root.FindAll<ModelView>(Scope.Descendants, inactiveToo: true)
            .Select(view => (view.Source, view.Transform.Matrix, view.Camouflage)),
    ];

    /// <summary>Builds the models and returns all their corners in the world.</summary>
    public List<Vector3> Make()
    {
        foreach (var (source, place, paint) in _Sources)
        {
            var model = source();
            _Pieces.Add((model, place, paint));
            foreach (var (part, turning) in model.TurningParts)
            {
                var turn = Rotations.AngleAxis(part.FullSpeed == 0 ? 0 : RestingTurn, part.Axis);
                _Pieces.Add((turning, Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(part.Pivot) * place, paint));
            }
        }

        List<Vector3> corners = [];
        foreach (var (model, place, _) in _Pieces)
        {
            foreach (var corner in model.Near.Positions)
                corners.Add(Vector3.Transform(corner, place));
        }

        return corners;
    }

    /// <param name="surroundings">Camera and light, which replace those of the world.</param>
    public void Draw(CommandList commands, Material material, string passName, ShaderValues surroundings)
    {
        Draw(commands, material, passName, surroundings, SolidPart);
        Draw(commands, ModelMaterials.Railing, passName, surroundings, RailingPart);
    }

    void Draw(CommandList commands, Material material, string passName, ShaderValues surroundings, int part)
    {
        int pass = material.Shader.FindPass(passName);
        foreach (var (model, place, paint) in _Pieces)
        {
            if (pass < 0 || (part == RailingPart && !model.HasRailings))
                continue;
            var values = new ShaderValues();
            values.CopyFrom(surroundings);
            model.ApplyShade(values);
            CamouflagePaint.Apply(paint, values);
            commands.DrawMesh(model.Near, place, material, part, pass, values);
        }
    }
}

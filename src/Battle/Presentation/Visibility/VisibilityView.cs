using Zeph.Core;
using Zeph.Detection;
using Zeph.Models;

namespace Zeph.Presentation.Visibility;

/// <summary>Shows a model only while the local player sees its entity, and tells the effect views whether it is visible.</summary>
public class VisibilityView : ViewPart
{
    const float FadeSeconds = 0.5f;

    /// <summary>A new entity is shown or hidden within this many frames, without fading.</summary>
    const int SettlingFrames = 3;

    public required SceneObject ViewRoot;

    /// <summary>Whether its models fade in and out instead of popping. Everything else of the entity starts and stops at once.</summary>
    public bool Fades;

    [Dependency] protected readonly IVisionService VisionService = null!;

    readonly List<ModelView> _Models = [];
    float _Opacity = 1;
    int _Frames;

    public sealed override void UpdateView(World world, Entity entity)
    {
        float wanted = CheckVisible(world, entity) ? 1 : 0;
        bool isSettled = _Frames == SettlingFrames;
        if (!isSettled)
            _Frames++;
        if (wanted != _Opacity)
            Show(Fades && isSettled ? Maths.MoveTowards(_Opacity, wanted, App.Clock.DeltaTime / FadeSeconds) : wanted);
        ViewRoot.Active = _Opacity > 0;
    }

    public override void CleanUpView(World world, Entity entity)
    {
        VisionService.SetEntityVision(entity, false);
        _Frames = 0;
        base.CleanUpView(world, entity);
    }

    protected virtual bool CheckVisible(World world, Entity entity)
    {
        bool visible = world.CheckLocalVisible(entity);
        VisionService.SetEntityVision(entity, visible);
        return visible;
    }

    void Show(float opacity)
    {
        _Opacity = opacity;
        if (!Fades)
            return;

        _Models.Clear();
        ViewRoot.FindAll(_Models, Scope.Descendants, inactiveToo: true);
        foreach (var model in _Models)
            model.Opacity = opacity;
    }
}

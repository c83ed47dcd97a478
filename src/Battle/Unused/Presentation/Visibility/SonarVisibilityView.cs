/*
 * Sets one alpha value on all renderers below the silhouette: 0.25 for the camera's target, 0.5
 * for an ally, 0.75 for others and 0 once dead. Initialization collects the renderers and picks
 * the first value; afterwards the death and camera signals change it.
 */
using Quill.Protocol;
using Vantor.Drawing;
using Zeph.Core;

namespace Zeph.Presentation.Visibility;

/// <summary>Tells the sonar picture whose a silhouette is, by how opaque it is drawn.</summary>
[UnusedByGame]
public sealed class SonarVisibilityView : ViewPart
{
    const string SonarLayer = "Data Buffer";
    const float TargetAlpha = 0.25f, AllyAlpha = 0.5f, EnemyAlpha = 0.75f;

    static readonly ShaderId _AlphaValue = "_AlphaValue";

    public SceneObject? _Silhouette;

    readonly List<Renderer> _Renderers = [];
    bool _IsAlly, _IsDead;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _IsDead = false;
        _Renderers.Clear();
        // Without a silhouette there is nothing to tint, so neither signal is subscribed to.
        if (_Silhouette is null)
            return;

        _Silhouette.SetLayerOfTree(LayerTable.NumberOf(SonarLayer));
        _Silhouette.FindAll(_Renderers, Scope.Descendants, inactiveToo: true);
        bool hasPlayer = world.TryGetSingleton(out LocalPlayerData player);
        // Must be set before ShowSide reads it. Without a local player both tests fail, and the
        // silhouette gets the enemy alpha.
        _IsAlly = hasPlayer && world.TryGet(entity, out TeamData team) && team.TeamID == player.Team;
        ShowSide(isTarget: hasPlayer && world.TryGet(entity, out GameEntityId id) && id.Id.GetShortPlayerId() == player.ShortPlayerId);
        _SignalBus.Subscribe<DeadSignal>(OnDead, this);
        _SignalBus.Subscribe<ChangeCameraTargetFinishSignal>(OnCameraTargetChange, this);
    }

    public void SetAlphaValue(float alpha)
    {
        foreach (var renderer in _Renderers)
            renderer.Values.Set(_AlphaValue, alpha);
    }

    void OnCameraTargetChange(ChangeCameraTargetFinishSignal signal) => ShowSide(signal.Target == Owner);

    void OnDead(DeadSignal signal)
    {
        if (signal.Entity != Owner)
            return;
        _IsDead = true;
        SetAlphaValue(0);
    }

    /// <summary>
    /// Death is tested first, so a later camera change cannot make a dead silhouette visible again.
    /// </summary>
    void ShowSide(bool isTarget) => SetAlphaValue(_IsDead ? 0 : isTarget ? TargetAlpha : _IsAlly ? AllyAlpha : EnemyAlpha);
}

using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Maths;
using Talvik.Presentation.Cameras;
using Talvik.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>A bar that stands in the world and turns to the player. What is lost drains behind the health.</summary>
public sealed class WorldSpaceStatsViewModel : AbstractViewModel<WorldSpaceStatsModel>
{
    /// <summary>Both are as wide as their share of the health.</summary>
    [Authored] private Transform? _mainHealth;
    [Authored] private Transform? _chipDamage;

    [Inject] private readonly CameraService _cameraService = null!;

    private float _chipHealth;

    protected override void OnModelChanged()
    {
        if (Model == null) return;
        _chipHealth = MathF.Max(_chipHealth, MathF.Min(Model.Health, Model.MaxHealth));
        Show(_mainHealth, Model.Health);
    }

    protected override void OnFrame()
    {
        if (_cameraService.MainCamera is { } camera) Transform.FaceUpright(camera.Transform.Position);
        if (Model == null || _chipHealth <= Model.Health) return;
        _chipHealth += (Model.Health - _chipHealth) * Math.Clamp(GameTime.Delta, 0, 1);
        Show(_chipDamage, _chipHealth);
    }

    private void Show(Transform? bar, float health)
    {
        bar?.LocalScale = bar.LocalScale with { X = Model!.MaxHealth > 0 ? health / Model.MaxHealth : 0 };
    }
}

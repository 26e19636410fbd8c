using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// Lets the player see whom a body hides. What others hide of a hero shows as an outline in the colour of the hero's ring, and of a foe that winds up
/// a great blow as a white one. A small body fades before a foe that asks for a card and before a hero who is nearly down, and a hero's before
/// other heroes. Great foes are solid: heroes don't stand behind them. While a boss introduces itself its companions are not seen at all.
/// </summary>
public sealed class SeeThrough : Behaviour
{
    /// <summary>Where a face is, in metres above the floor.</summary>
    private const float FaceHeight = 1;

    /// <summary>The share of the box around a body that it fills.</summary>
    private const float Girth = 0.8f;

    /// <summary>How much further aside the face of a foe may be that asks for something: half a face is too little to find it.</summary>
    private const float Beside = 1.5f;

    private const float Pace = 7;

    /// <summary>Frames from one look at the others to the next. Bodies take turns, and nobody sees the difference.</summary>
    private const int BetweenLooks = 6;

    /// <summary>How much of the body fades. From half on it would throw no shadow.</summary>
    [Authored(Max = 1)] private float _most = 0.45f;

    /// <summary>How strongly a hero's colour veils whatever stands before them, within the outline.</summary>
    [Authored(Max = 1)] private float _veil = 0.35f;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    private BaseStats? _stats;
    private Model? _model;
    private EntityMaterialsComponent? _materials;
    private StagePlace? _place;
    private bool _isHero, _isOutOfPicture;
    private float _wanted, _fade;
    private int _turn;

    protected override void OnStarted()
    {
        (_stats, _model, _materials) = (Object.GetAbove<BaseStats>(), Object.Get<Model>(), Object.Get<EntityMaterialsComponent>());
        (_place, _isHero, _turn) = (_stats?.Object.Get<StagePlace>(), _stats?.Object.Get<Character>() != null, Object.Id % BetweenLooks);
        Keep(_bossEntranceService.ObserveOutOfPicture(_stats).Subscribe(isOut =>
        {
            _isOutOfPicture = isOut;
            _materials?.SeeThrough(_wanted = _fade = isOut ? 1 : 0); // with its bar and shadow, none of which waits for the others
        }));
    }

    protected override void OnFrame()
    {
        if (GameTime.Frame % BetweenLooks == _turn)
        {
            _wanted = _isOutOfPicture ? 1 : HidesSomebody() ? _most : 0;
            _materials?.ShowHidden(_stats is { IsDead: false } who && (_isHero ? _encounterService.InEvent : GreatBlows.WindsUp(who))
                ? ColourOf(who) with { A = _veil } : Colour.Clear);
        }
        if (_wanted == _fade) return;
        _fade = MathF.Abs(_wanted - _fade) < 0.01f ? _wanted : float.Lerp(_fade, _wanted, 1 - MathF.Exp(-Pace * GameTime.RealDelta));
        _materials?.SeeThrough(_fade);
    }

    private Colour ColourOf(BaseStats who) => _isHero && who.Type is { } clique ? clique.Colour : Colour.White;

    private bool HidesSomebody() => _stats is { IsDead: false } && _place is not { IsGreat: true } && _model?.Picture is { } picture
        && _cameraService.MainCamera is { } camera && HidesSomebody(camera.View, picture.Figure);

    private bool HidesSomebody(CameraView view, PackedFigure figure)
    {
        var size = (figure.High - figure.Low) * Transform.WorldScale;
        var (foot, head) = (view.ToScreen(Transform.Position), view.ToScreen(Transform.Position + new Vector3(0, size.Y, 0)));
        var middle = ((foot + head) / 2).AsVector2();
        float width = view.ToScreen(Transform.Position + view.Right * (Girth * MathF.Min(size.X, size.Z) / 2)).X - foot.X;
        var radius = new Vector2(width, (head.Y - foot.Y) / 2);
        foreach (var hero in _characterService.SpawnedCharacters)
            if ((_isHero || hero.Stats.NeedsHelp) && Hides(hero.Stats)) return true;
        foreach (var foe in _combatService.ActiveEnemies)
            if ((GreatBlows.WindsUp(foe) || GreatBlows.FindOpening(foe) != null) && Hides(foe, Beside)) return true;
        return false;

        bool Hides(BaseStats who, float aside = 1)
        {
            if (who == _stats || who.IsDead) return false;
            var face = view.ToScreen(who.Transform.Position + new Vector3(0, FaceHeight, 0));
            return face.Z > foot.Z && ((face.AsVector2() - middle) / (radius * new Vector2(aside, 1))).LengthSquared() < 1;
        }
    }
}

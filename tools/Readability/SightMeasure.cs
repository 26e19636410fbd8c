using Engine.Cameras;
using Engine.Rendering;
using Fights;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Readability;

/// <summary>Whether a player finds every hero at a glance, above all the one in danger, and where they were a moment ago.</summary>
internal sealed class SightMeasure(FightGame game, StandMeasure stands)
{
    /// <summary>The share of the picture's height by which the floor has to move within half a second for the eye to lose its place.</summary>
    private const float Noticed = 0.02f;

    /// <summary>Metres within half a second that are a step, and the cosine of an angle that is a turn.</summary>
    private const float Step = 0.3f, Turn = 0.7f;

    /// <summary>Places on the floor around the middle of the picture, in metres.</summary>
    private static readonly Vector3[] Marks = [new(-3, 0, -2), new(3, 0, -2), new(-3, 0, 2), new(3, 0, 2)];

    private readonly CombatService _combat = game.Service<CombatService>();
    private readonly CameraView _camera = game.Service<CameraSteps>().Main!.View;
    private Vector3 _middle;
    private Vector2[]? _before;
    private bool _wasLed;
    private Dictionary<BaseStats, (Vector3 Place, Vector3 Facing)> _stood = [];

    /// <returns>Whether somebody is hidden.</returns>
    public bool Count(Tally tally)
    {
        Area[] signs = [.. SignMeasure.FindTags(game).Select(SignMeasure.AreaOf)];
        var bodies = stands.SharesBehind(withShutIn: false).ToArray();
        CountSteps(tally, bodies.Select(static body => body.Who));
        var heroes = bodies.Where(static body => body.Who.Object.Get<Character>() != null).ToArray();
        var endangered = heroes.Where(hero => IsInDanger(hero.Who)).ToArray();
        bool isHidden = heroes.Any(static hero => hero.Behind > 0.5), isDangerHidden = endangered.Any(static hero => hero.Behind > HeapMeasure.Much);
        bool isUnderSign = endangered.Any(hero => SignMeasure.IsFaceCovered(stands.AreaOf(hero.Who), signs));
        tally.HeroesHidden.Add(isHidden);
        if (endangered.Length > 0) tally.EndangeredHidden.Add(isDangerHidden);
        if (endangered.Length > 0) tally.EndangeredUnderSigns.Add(isUnderSign);
        CountCamera(tally);
        return isHidden || isDangerHidden || isUnderSign;
    }

    private bool IsInDanger(BaseStats who) => who.NeedsHelp || GreatBlows.IsThreatened(who, _combat);

    private void CountSteps(Tally tally, IEnumerable<BaseStats> fighters)
    {
        var now = fighters.ToDictionary(static who => who, static who => (Place: who.Transform.Position, Facing: who.Transform.Forward));
        foreach (var (who, stands) in now)
        {
            if (!_stood.TryGetValue(who, out var stood)) continue;
            tally.Walking.Add(Vector3.Distance(stands.Place, stood.Place) > Step);
            tally.Turning.Add(Vector3.Dot(stands.Facing, stood.Facing) < Turn);
        }
        _stood = now;
    }

    /// <summary>Where a great moment leads the camera, players look at that moment.</summary>
    private void CountCamera(Tally tally)
    {
        bool isLed = game.Loop.Scenes.FindAll<VirtualCamera>().Exists(static rig => rig.MomentShare > 0);
        if (_before == null) _middle = _camera.Eye - _camera.Forward * (_camera.Eye.Y / _camera.Forward.Y);
        Vector2[] now = [.. Marks.Select(mark => _camera.ToScreen(_middle + mark).AsVector2())];
        if (_before != null && !isLed && !_wasLed) tally.CameraMoves.Add(now.Zip(_before, Vector2.Distance).Max() > Noticed * _camera.Viewport.Height);
        (_before, _wasLed) = (now, isLed);
    }
}

using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>Name, stats, abilities and looks of a hero or foe.</summary>
public abstract class EntityConfig : Asset
{
    [Authored(IsId = true)] public string Id = "";
    public string Name = "";
    public StatsConfig? StatsConfig;

    /// <summary>The fighter's abilities. The first one is the basic attack.</summary>
    public List<Ability> Attacks = [];
    public EntityTag[] EntityTags = [];

    /// <summary>Template of the fighter's visible body.</summary>
    public Template? VisualsTemplate;
    public Sprite? Icon;

    /// <summary>Colour behind this fighter's spoken lines.</summary>
    public Colour SpeakerColour = Colour.White;

    public virtual EntityDeathEffectConfig DeathConfig => EntityDeathEffectConfig.DefaultWithFade;
    public virtual EntityHitEffectConfig HitConfig => EntityHitEffectConfig.Default;
    public virtual bool IsCharacter => false;

    public SpeakerDefinition GenerateSpeakerDefinition() => new(Id, Icon, SpeakerColour, EntityTags);
}

using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>Who somebody is, friend or foe.</summary>
public abstract class EntityConfig : Asset
{
    [Authored(IsId = true)] public string Id = "";
    public string Name = "";
    public StatsConfig? StatsConfig;

    /// <summary>The first one is the plain attack.</summary>
    public List<Ability> Attacks = [];
    public EntityTag[] EntityTags = [];

    /// <summary>The body that one sees.</summary>
    public Template? VisualsTemplate;
    public Sprite? Icon;

    /// <summary>Behind the lines that they say.</summary>
    public Colour SpeakerColour = Colour.White;

    public virtual EntityDeathEffectConfig DeathConfig => EntityDeathEffectConfig.DefaultWithFade;
    public virtual EntityHitEffectConfig HitConfig => EntityHitEffectConfig.Default;
    public virtual bool IsCharacter => false;

    public SpeakerDefinition GenerateSpeakerDefinition() => new(Id, Icon, SpeakerColour, EntityTags);
}

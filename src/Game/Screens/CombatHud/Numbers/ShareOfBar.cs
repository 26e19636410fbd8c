using Talvik.Common.Text;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Whatever is written about a blow to whoever leads a fight is the share of its bar. A great boss has hundreds of thousands of health points:
/// beside all other numbers of the fight those would look like a fault, and in two units nobody could compare two cards.
/// </summary>
internal static class ShareOfBar
{
    /// <summary>The least that is worth a word of its own beside the boss: nobody is told in large digits that it was nothing.</summary>
    public const float WorthAWord = 0.015f;

    /// <summary>None if the blow has struck somebody else.</summary>
    public static float LostBy(HealthChangedEvent blow) =>
        EnemyConfig.Of(blow.Target) is { LeadsFight: true } ? blow.Lost / blow.Target.GetMaxHealth() : 0;

    public static string Write(float share) => $"{NumberTexts.Up(100 * share)} %";
}

using Engine.Content;
using Lessons;
using R3;
using Talvik.Common.Attributes;
using Talvik.Tutorials;

namespace Game.Tests.Story;

/// <summary>The authored lessons and barks in the whole game. The long forms are in tools/Lessons.</summary>
public class CurriculumTests
{
    [Fact]
    public void Who_does_only_what_the_screen_says_comes_through_all_lessons_to_the_courtyard()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play);
        Curriculum.Learn(play, pupil, Curriculum.Of(play)[^1].Id);
        pupil.PlayUntil(() => play.Place.Name == "scenes/hub");
        Assert.False(play.IsTeaching());
    }

    [Fact]
    public void Lessons_and_screens_name_only_anchors_of_the_catalogue()
    {
        using var play = Play.Boot();
        var known = play.Asset<UIElementsCatalogue>("config/anchors").Buttons.Select(entry =>
        {
            TutorialHelper.GetUIElementData(entry, out string id);
            return id;
        }).ToHashSet();
        var named = Curriculum.Of(play).SelectMany(lesson => lesson.StepObjectives).SelectMany(step => AuthoredField.Of(step.GetType())
            .Where(authored => authored.Field.IsDefined(typeof(UIElementAttribute), inherit: false))
            .SelectMany(authored => authored.Field.GetValue(step) as List<string> ?? [(string)authored.Field.GetValue(step)!]));
        Assert.Subset(known, named.Concat(play.Lessons().ObserveTutorialUI().Now().Keys).ToHashSet());
    }
}

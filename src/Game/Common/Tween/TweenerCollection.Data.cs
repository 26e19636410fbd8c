using Engine.Content;

namespace Talvik.Common.Tween;

public sealed partial class TweenerCollection
{
    /// <summary>An animation and what triggers it.</summary>
    public sealed class TweenerData
    {
        /// <summary>The tag that plays this tweener.</summary>
        [Authored] private string _triggerTag = "";

        /// <summary>The animation.</summary>
        [Authored] private AbstractTweener? _tweener;

        /// <summary>The tweener stops as soon as another one is triggered, or all are stopped.</summary>
        [Authored] private bool _interrupt;

        /// <summary>Restores the animated properties when the tweener ends.</summary>
        [Authored] private bool _restoreStateOnEnd = true;

        /// <summary>Restores the animated properties when the tweener is interrupted, and before others play after it.</summary>
        [Authored] private bool _restoreStateOnCancel = true;

        public string TriggerTag => _triggerTag;
        public AbstractTweener? Tweener => _tweener;
        public bool Interrupt => _interrupt;
        public bool RestoreStateOnEnd => _restoreStateOnEnd;
        public bool RestoreStateOnCancel => _restoreStateOnCancel;
        public string? Name => _tweener?.Name;

        public static class FieldNames
        {
            public const string TriggerTag = nameof(_triggerTag);
            public const string Tweener = nameof(_tweener);
            public const string Interrupt = nameof(_interrupt);
            public const string ResetOnEnd = nameof(_restoreStateOnEnd);
            public const string RestoreStateOnCancel = nameof(_restoreStateOnCancel);
        }
    }

    public static class FieldNames
    {
        public const string Tweeners = nameof(_tweeners);
    }

    /// <summary>Tells authors which tags the owner of a collection triggers.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class ValidateAttribute(params string[] expectedNames) : Attribute
    {
        public string[] ExpectedNames => expectedNames;
        public bool ForceFix { get; set; } = true;
    }

    /// <summary>Marks a field that authors need not see while they mend the tags.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DontShowOnValidateForceFixAttribute : Attribute;
}

using Engine.Content;

namespace Talvik.Presentation.Cameras;

public sealed partial class CameraVirtualEncounter
{
    public enum LookAheadShape
    {
        Ellipse = 0,
        Rectangle = 1,
        Rhombus = 2,
    }

    /// <summary>How a fight is framed.</summary>
    public sealed record Configuration
    {
        /// <summary>Members near the edge of the picture pull the camera less.</summary>
        public bool PartyMemberWeightFadeOffEnabled = true;

        /// <summary>The weight of a member at the edge.</summary>
        public float PartyMembersFadeOffWeight = 0.25f;

        /// <summary>The weight falls off along a square root instead of linearly.</summary>
        public bool PartyMemberFadeOffSqrtSmooth;

        /// <summary>
        /// Distances from the edge (0) towards the middle (1) from which a member counts in full, and up to which they count least.
        /// </summary>
        public Vector2 PartyMemberViewportWeightFadeOffMax = new(0.5f, 0.5f);
        public Vector2 PartyMemberViewportWeightFadeOffMin = new(0.15f, 0.15f);

        /// <summary>How far the view may run ahead, as shares of half the picture.</summary>
        [Authored(Min = 0, Max = 1)] public float LookAheadTopMax = 0.5f;
        [Authored(Min = 0, Max = 1)] public float LookAheadBottomMax = 0.55f;
        [Authored(Min = 0, Max = 1)] public float LookAheadRightMax = 0.6f;
        [Authored(Min = 0, Max = 1)] public float LookAheadLeftMax = 0.6f;
        public LookAheadShape LookAheadShape;

        /// <summary>The sideways and the forward look-ahead are projected on the floor separately.</summary>
        public bool LookAheadProjected;
        public bool UseTransformForLookAhead = true;

        /// <summary>Field of view in degrees: the narrow one is kept as long as everybody is in it.</summary>
        [Authored(Min = 10, Max = 110)] public float MinFov = 30;
        [Authored(Min = 10, Max = 110)] public float MaxFov = 60;

        /// <summary>The camera's distance, pitch and yaw at the reference field of view, in metres and degrees.</summary>
        public float OffsetReferenceDistance = 20.3f;
        public float OffsetReferencePitch = 47.6f;
        public float OffsetReferenceYaw;
        public float OffsetReferenceFov = 42;

        /// <summary>The pitch in a fight. From higher up the player sees floor between fighters, from further down more of the room.</summary>
        [Authored(Max = 80)] public float FightPitch = 47.6f;
    }
}

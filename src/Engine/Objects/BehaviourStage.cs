/*
 * Numbers a behaviour's progress in order, so that stages can be compared with < and >=.
 */
namespace Engine.Objects;

internal enum BehaviourStage { Fresh, Injected, Created, Started }

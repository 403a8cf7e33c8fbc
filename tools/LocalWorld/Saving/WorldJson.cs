using System.Text.Json.Serialization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

[JsonSerializable(typeof(WorldState))]
internal sealed partial class WorldJson : JsonSerializerContext;

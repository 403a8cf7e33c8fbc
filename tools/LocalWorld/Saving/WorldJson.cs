using System.Text.Json.Serialization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

[JsonSourceGenerationOptions(IgnoreReadOnlyProperties = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull)]
[JsonSerializable(typeof(WorldState))]
[JsonSerializable(typeof(WorldCard))]
internal sealed partial class WorldJson : JsonSerializerContext;

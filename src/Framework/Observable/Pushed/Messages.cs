namespace RADadedudev.Shared;

/// <summary>An object by its class and number.</summary>
public sealed class DTOwrapper : IClientDTO
{
    public int id;
    public string typeString = "";

    public string GetId() => $"{typeString}:{id}";
}

/// <summary>A list of values, and what to do with them.</summary>
public sealed class CollectionDTO : IClientDTO
{
    public List<object?> elements = [];
    public Operation operation;
    public string id = "";
    public string typeString = "";

    public enum Operation
    {
        Unknown = 0,
        Replace = 1,
        Add = 2,
        Remove = 3,
    }

    public string GetId() => id;
}

/// <summary>What a server tells without having been asked. The game's own server only answers.</summary>
public sealed class MessageForClient
{
    public int requestId;

    /// <summary>In Unix seconds.</summary>
    public int time;
    public object? result;
    public List<SerializedObjectInformation> objects = [];
    public CacheOperation operation;
    public List<Error> errors = [];
    public List<APIMethodCall> calls = [];

    public enum CacheOperation
    {
        ThisIsNoCollection = 0,
        Replace = 1,
        Add = 2,
        Remove = 3,
        InnerUpdate = 4,
        AddOrUpdate = 5,
    }

    public enum SerializationMethod
    {
        JsonWrapper = 0,
        ProtoBuf = 1,
        MsgPack = 2,
    }

    /// <summary>One object of a message. A number of 0 says that the server doesn't count, or tell the time.</summary>
    public sealed class SerializedObjectInformation
    {
        public string uniqueId = "";
        public string className = "";
        public bool isCollection;
        public SerializationMethod serializationMethod;
        public object? serzializedObject;
        public long timestamp;
        public int serial;
        public bool isDeleted;
    }
}

public sealed class Error
{
    public int errorType;
    public string message = "";
    public object?[] parameters = [];
}

/// <summary>A call that one side asks the other to make.</summary>
public sealed class APIMethodCall
{
    public string controller = "";
    public string method = "";
    public object?[] parameters = [];
}

public sealed class MessageForServer
{
    public int playerId;
    public int requestId;
    public string controller = "";
    public string method = "";
    public object?[] parameters = [];
}

/// <summary>A list of server objects that takes a batch of changes.</summary>
public interface IServerObjectCollection
{
    void ChangeElements(
        IReadOnlyList<ServerObject> newlyRemovedElements, IReadOnlyList<ServerObject> newlyAddedElements,
        MessageForClient.CacheOperation operation = MessageForClient.CacheOperation.ThisIsNoCollection);
}

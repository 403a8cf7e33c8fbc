/*
 * Writes a set of method handles as a profile, a zipped library whose method bodies only name
 * other methods. Write resolves each handle to a method and its type, lets References make a
 * token, and adds that token to the code of the group that GroupOf computes. Save then closes each
 * group as a method, lists the groups in the dictionary method, and serializes the whole. Tokens,
 * names and bodies must all come from the one MetadataBuilder that Write creates.
 */
using System.IO;
using System.IO.Compression;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Velmora.Tests.Benchmarks;

/// <summary>
/// The profile that .NET's compiler takes with --mibc: a library that is never run. Its method "AssemblyDictionary" names groups of
/// methods, each group being those that concern the same libraries, and a method for each group names their members.
/// </summary>
internal static class UsedMethodsFile
{
    /// <summary>
    /// The stack depth declared for the bodies. Up to 8, a body of less than 64 bytes can do with
    /// the one-byte header.
    /// </summary>
    private const int Stack = 8;

    private static readonly Func<nint, Type> DeclaringType = FindDeclaringType();

    public static void Write(IReadOnlyCollection<nint> methods, string path)
    {
        var metadata = new MetadataBuilder();
        var references = new References(metadata);
        // Sorted, so that the order of the groups doesn't depend on the order in which methods
        // were recorded.
        var groups = new SortedDictionary<string, InstructionEncoder>(StringComparer.Ordinal);
        var leftOut = 0;
        foreach (var handle in methods)
        {
            // One method that can't be expressed, for instance with a function pointer in its
            // signature, is counted and passed over. Other exceptions end the run before Save
            // touches the file.
            try
            {
                var type = DeclaringType(handle);
                var method = MethodBase.GetMethodFromHandle(RuntimeMethodHandle.FromIntPtr(handle), type.TypeHandle)!;
                // Comes before the group is looked up, so a method that fails here leaves no empty
                // group behind.
                var token = references.To(method, type);
                var group = GroupOf(method, type);
                if (!groups.TryGetValue(group, out var members))
                    groups.Add(group, members = new InstructionEncoder(new BlobBuilder()));
                Name(members, token);
            }
            catch (Exception exception) when (exception is NotSupportedException or ArgumentException or TargetInvocationException)
            {
                // Compiled when the player needs it.
                leftOut++;
            }
        }
        Save(metadata, groups, path);
        Console.WriteLine($"{methods.Count - leftOut} methods are compiled beforehand, {leftOut} can't be.");
    }

    /// <summary>The library that has the method comes first.</summary>
    private static string GroupOf(MethodBase method, Type type)
    {
        // Collects the libraries of the type, of its arguments and of the method's arguments, each
        // once and in ordinal order. A method of List<SKPaint> gives
        // "System.Private.CoreLib;SkiaSharp;".
        var names = new SortedSet<string>(StringComparer.Ordinal);
        Add(type);
        if (method.IsGenericMethod)
            Array.ForEach(method.GetGenericArguments(), Add);
        var own = References.NameOf(type.Assembly);
        names.Remove(own);
        return string.Concat(names.Prepend(own).Select(static name => name + ";"));

        void Add(Type part)
        {
            while (part.HasElementType)
                part = part.GetElementType()!;
            if (part == References.AnyClass)
                return;
            names.Add(References.NameOf(part.Assembly));
            Array.ForEach(part.GetGenericArguments(), Add);
        }
    }

    private static void Name(InstructionEncoder code, EntityHandle method)
    {
        // Loading the token is what names the method; the pop takes it off the stack again.
        code.OpCode(ILOpCode.Ldtoken);
        code.Token(method);
        code.OpCode(ILOpCode.Pop);
    }

    private static void Save(MetadataBuilder metadata, SortedDictionary<string, InstructionEncoder> groups, string path)
    {
        var bodies = new MethodBodyStreamEncoder(new BlobBuilder());
        var signature = new BlobBuilder();
        new BlobEncoder(signature).MethodSignature().Parameters(0, static result => result.Void(), static _ => { });
        var noParameters = metadata.GetOrAddBlob(signature);
        var dictionary = new InstructionEncoder(new BlobBuilder());
        // Each group becomes a method first, because the dictionary needs its token. There, the
        // group's name is followed by that token.
        foreach (var (group, members) in groups)
        {
            dictionary.LoadString(metadata.GetOrAddUserString(group));
            Name(dictionary, AddMethod("Assemblies_" + group, members));
        }
        AddMethod("AssemblyDictionary", dictionary);

        var name = metadata.GetOrAddString(Path.GetFileNameWithoutExtension(path));
        metadata.AddModule(0, name, metadata.GetOrAddGuid(Guid.Empty), default, default);
        metadata.AddAssembly(name, new Version(), default, default, default, default);
        // The only type in the library. Its methods begin at row 1 and, as no type follows, run to
        // the end of the table, so it owns all that AddMethod made.
        metadata.AddTypeDefinition(default, default, metadata.GetOrAddString("<Module>"), default,
            MetadataTokens.FieldDefinitionHandle(1), MetadataTokens.MethodDefinitionHandle(1));
        var file = new BlobBuilder();
        new ManagedPEBuilder(new PEHeaderBuilder(imageCharacteristics: Characteristics.Dll), new MetadataRootBuilder(metadata), bodies.Builder).Serialize(file);
        // Disposed in reverse order: the entry is closed before the archive, which then writes its
        // directory. For UsedMethods.mibc the entry is UsedMethods.mibc.dll.
        using var archive = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        using var stream = archive.CreateEntry(Path.GetFileName(path) + ".dll").Open();
        file.WriteContentTo(stream);

        MethodDefinitionHandle AddMethod(string name, InstructionEncoder code)
        {
            // Ends the code, so each encoder may be passed only once and takes no more
            // instructions afterwards.
            code.OpCode(ILOpCode.Ret);
            return metadata.AddMethodDefinition(MethodAttributes.Public | MethodAttributes.Static, MethodImplAttributes.IL,
                metadata.GetOrAddString(name), noParameters, bodies.AddMethodBody(code, Stack), default);
        }
    }

    /// <summary>.NET tells the type of a method's handle to itself only, and asks for it when the type is generic.</summary>
    private static Func<nint, Type> FindDeclaringType()
    {
        // These are internals of the runtime, reached by name. If the type is gone, this throws
        // when the class is first used, not for each method.
        var handle = typeof(object).Assembly.GetType("System.RuntimeMethodHandleInternal", throwOnError: true)!;
        var make = handle.GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, [typeof(nint)])!;
        var find = typeof(RuntimeMethodHandle).GetMethod("GetDeclaringType", BindingFlags.Static | BindingFlags.NonPublic, [handle])!;
        return method => (Type)find.Invoke(null, [make.Invoke([method])])!;
    }
}

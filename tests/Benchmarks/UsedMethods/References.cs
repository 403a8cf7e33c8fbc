/*
 * Turns loaded methods and types into handles of the metadata tables that the given
 * MetadataBuilder collects. The public To takes a method with its exact type, encodes the
 * signature and hangs a reference on that type. The private To and ToDefinition supply the type,
 * ToAssembly the library at the root, and Write and Modify encode the types inside signatures,
 * calling back for each type they meet. The three dictionaries are shared by these paths, so a
 * type or library gets one row however often it occurs. Handles are only meaningful together with
 * the same builder.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Velmora.Tests.Benchmarks;

/// <summary>Writes down methods of loaded types, each once, as another library would refer to them.</summary>
internal sealed class References(MetadataBuilder metadata)
{
    /// <summary>Stands for all classes in generic code, which they share.</summary>
    public static readonly Type AnyClass = typeof(object).Assembly.GetType("System.__Canon", throwOnError: true)!;

    private readonly Dictionary<string, AssemblyReferenceHandle> assemblies = [];
    /// <summary>
    /// Plain types and generic definitions, as rows that name them; constructed types such as
    /// arrays or List&lt;int&gt; are kept in madeTypes instead.
    /// </summary>
    private readonly Dictionary<Type, EntityHandle> types = [];
    private readonly Dictionary<Type, EntityHandle> madeTypes = [];

    public static string NameOf(Assembly assembly) => assembly.GetName().Name!;

    /// <summary>
    /// The type must be the exact one that has the method, with its type arguments. For Add of
    /// List&lt;int&gt;, the signature says "first parameter of the type" where the method shows
    /// int, and int appears only in the type that the reference hangs on.
    /// </summary>
    public EntityHandle To(MethodBase method, Type type)
    {
        // In the signature, the parameters of generic types and methods stand as such.
        var definition = method switch
        {
            _ when type.IsGenericType => method.Module.ResolveMethod(method.MetadataToken)!,
            MethodInfo { IsGenericMethod: true } generic => generic.GetGenericMethodDefinition(),
            _ => method,
        };
        var signature = new BlobBuilder();
        new BlobEncoder(signature)
            .MethodSignature(genericParameterCount: definition.IsGenericMethodDefinition ? definition.GetGenericArguments().Length : 0, isInstanceMethod: !method.IsStatic)
            .Parameters(definition.GetParameters().Length, out var result, out var parameters);
        // Void is no type that Write can encode, so it has its own branch. Constructors land there
        // too, as they aren't a MethodInfo.
        if (definition is MethodInfo { ReturnParameter: var returned } && returned.ParameterType != typeof(void))
        {
            // Modifiers come before the type in a signature, so they must be encoded first.
            Modify(result.CustomModifiers(), returned);
            Write(result.Type(returned.ParameterType.IsByRef), returned.ParameterType);
        }
        else
        {
            // Even void can carry a modifier: an init accessor is marked that way, and the
            // reference has to repeat it to match.
            if (definition is MethodInfo nothing)
                Modify(result.CustomModifiers(), nothing.ReturnParameter);
            result.Void();
        }
        foreach (var parameter in definition.GetParameters())
        {
            var next = parameters.AddParameter();
            Modify(next.CustomModifiers(), parameter);
            Write(next.Type(parameter.ParameterType.IsByRef), parameter.ParameterType);
        }
        EntityHandle reference = metadata.AddMemberReference(To(type), metadata.GetOrAddString(method.Name), metadata.GetOrAddBlob(signature));
        if (!method.IsGenericMethod)
            return reference;
        // A generic method needs a second row on top of the reference, which lists its type
        // arguments: Empty<int> is the reference to Empty plus int.
        var specification = new BlobBuilder();
        var arguments = new BlobEncoder(specification).MethodSpecificationSignature(method.GetGenericArguments().Length);
        foreach (var argument in method.GetGenericArguments())
            Write(arguments.AddArgument(), argument);
        return metadata.AddMethodSpecification(reference, metadata.GetOrAddBlob(specification));
    }

    private EntityHandle To(Type type)
    {
        // Arrays, pointers and generic types have no name to refer to and are spelled out as a
        // signature; everything else is found by name.
        if (!type.IsGenericType && !type.HasElementType)
            return ToDefinition(type);
        if (madeTypes.TryGetValue(type, out var known))
            return known;
        var specification = new BlobBuilder();
        Write(new BlobEncoder(specification).TypeSpecificationSignature(), type);
        return madeTypes[type] = metadata.AddTypeSpecification(metadata.GetOrAddBlob(specification));
    }

    private EntityHandle ToDefinition(Type type)
    {
        if (types.TryGetValue(type, out var known))
            return known;
        // A nested type is scoped by the type around it and has no namespace of its own: the
        // Enumerator of List hangs on List, and only List names the namespace and the library.
        // AnyClass is placed in a library name of its own instead of the one it was loaded from.
        var (scope, space) = type.DeclaringType is { } outer
            ? (ToDefinition(outer), null)
            : ((EntityHandle)ToAssembly(type == AnyClass ? "System.Private.Canon" : NameOf(type.Assembly)), type.Namespace);
        return types[type] = metadata.AddTypeReference(scope, space is null ? default : metadata.GetOrAddString(space), metadata.GetOrAddString(type.Name));
    }

    private AssemblyReferenceHandle ToAssembly(string name)
    {
        // Libraries are told apart by simple name alone; the reference has no culture, key or
        // hash.
        if (!assemblies.TryGetValue(name, out var known))
            assemblies.Add(name, known = metadata.AddAssemblyReference(metadata.GetOrAddString(name), new Version(), default, default, default, default));
        return known;
    }

    private void Modify(CustomModifiersEncoder encoder, ParameterInfo parameter)
    {
        // Modifiers are part of what a signature is matched by. Required ones are written first,
        // then optional ones, each list from its end.
        foreach (var type in parameter.GetRequiredCustomModifiers().Reverse())
            encoder.AddModifier(To(type), isOptional: false);
        foreach (var type in parameter.GetOptionalCustomModifiers().Reverse())
            encoder.AddModifier(To(type), isOptional: true);
    }

    /// <summary>
    /// The order of the cases matters. IsGenericParameter is also true for parameters of methods,
    /// IsArray also for plain arrays, and IsPointer also for void*, so the narrower question comes
    /// first. A reference is only unwrapped here, because the caller has already told the encoder
    /// of it. An array of rank 2 is written with no sizes and the lower bounds 0, 0.
    /// </summary>
    private void Write(SignatureTypeEncoder encoder, Type type)
    {
        if (type.IsByRef)
            Write(encoder, type.GetElementType()!);
        else if (type.IsGenericMethodParameter)
            encoder.GenericMethodTypeParameter(type.GenericParameterPosition);
        else if (type.IsGenericParameter)
            encoder.GenericTypeParameter(type.GenericParameterPosition);
        else if (type.IsSZArray)
            Write(encoder.SZArray(), type.GetElementType()!);
        else if (type.IsArray)
            encoder.Array(element => Write(element, type.GetElementType()!), shape => shape.Shape(type.GetArrayRank(), [], [.. new int[type.GetArrayRank()]]));
        else if (type == typeof(void*))
            encoder.VoidPointer();
        else if (type.IsPointer)
            Write(encoder.Pointer(), type.GetElementType()!);
        else if (type.IsFunctionPointer)
            throw new NotSupportedException("Pointers to functions are too rare.");
        else if (type.IsGenericType)
        {
            // The definition comes first, then exactly as many arguments as announced:
            // Dictionary<string, int> is written as its definition, 2, string, int.
            var arguments = encoder.GenericInstantiation(ToDefinition(type.GetGenericTypeDefinition()), type.GetGenericArguments().Length, type.IsValueType);
            foreach (var argument in type.GetGenericArguments())
                Write(arguments.AddArgument(), argument);
        }
        else if (Simple(type) is { } code)
            encoder.PrimitiveType(code);
        else
            encoder.Type(ToDefinition(type), type.IsValueType);
    }

    /// <summary>
    /// Gives the short code of a built-in type, or null if Write must refer to it by name, as for
    /// decimal. Enums are sorted out before GetTypeCode, which would answer with the number
    /// beneath: DayOfWeek would become Int32. GetTypeCode knows object, nint and nuint only as
    /// Object, so they are compared directly.
    /// </summary>
    private static PrimitiveTypeCode? Simple(Type type) => type switch
    {
        _ when type == typeof(object) => PrimitiveTypeCode.Object,
        _ when type == typeof(nint) => PrimitiveTypeCode.IntPtr,
        _ when type == typeof(nuint) => PrimitiveTypeCode.UIntPtr,
        { IsEnum: true } => null,
        _ => Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => PrimitiveTypeCode.Boolean,
            TypeCode.Char => PrimitiveTypeCode.Char,
            TypeCode.SByte => PrimitiveTypeCode.SByte,
            TypeCode.Byte => PrimitiveTypeCode.Byte,
            TypeCode.Int16 => PrimitiveTypeCode.Int16,
            TypeCode.UInt16 => PrimitiveTypeCode.UInt16,
            TypeCode.Int32 => PrimitiveTypeCode.Int32,
            TypeCode.UInt32 => PrimitiveTypeCode.UInt32,
            TypeCode.Int64 => PrimitiveTypeCode.Int64,
            TypeCode.UInt64 => PrimitiveTypeCode.UInt64,
            TypeCode.Single => PrimitiveTypeCode.Single,
            TypeCode.Double => PrimitiveTypeCode.Double,
            TypeCode.String => PrimitiveTypeCode.String,
            _ => null,
        },
    };
}

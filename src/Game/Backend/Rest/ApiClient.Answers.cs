/*
 * Turns an ended request into the outcome of its promise. Settle rejects when there is no answer,
 * when the status is a failure or when the body can't be read, and resolves otherwise. For a
 * success it calls Deserialize, which picks the reading by the type wanted and leaves streams to
 * OpenBody.
 */
using System.Globalization;
using System.IO;
using System.Text.RegularExpressions;
using RestAPI.Model;
using Velmora.Contract;

namespace RestAPI.Client;

// What becomes of a request that has ended.
public sealed partial class ApiClient
{
    /// <summary>The body of an answer as the type that the caller expects; null when it is empty.</summary>
    public object? Deserialize(HttpAnswer response, Type type)
    {
        // Convert.ChangeType can't convert to a nullable type, so int? is read as int.
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        // Bytes and streams are served before the test for empty text, so an empty body doesn't
        // become null for them.
        if (type == typeof(byte[]))
            return response.Body;
        if (type == typeof(Stream))
            return OpenBody(response);
        if (response.Text.Length == 0)
            return null;
        if (plain == typeof(DateTime))
            return DateTime.Parse(response.Text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
        return type == typeof(string) || plain.IsPrimitive
            ? Convert.ChangeType(response.Text, plain, CultureInfo.InvariantCulture)
            : CommandJson.Read(response.Text, type);
    }

    /// <summary>An answer with a name is kept as a file of that name.</summary>
    private Stream OpenBody(HttpAnswer response)
    {
        if (FileName().Match(response.FirstHeader("content-disposition") ?? "") is not { Success: true } named)
            return new MemoryStream(response.Body);

        // Only the name itself: the server has no say in where the file goes.
        var path = Path.Combine(Configuration.TempFolderPath, named.Groups[1].Value.Split('/', '\\')[^1]);
        // Replaces a file of the same name; the stream opened on it is the caller's to dispose of.
        File.WriteAllBytes(path, response.Body);
        return File.OpenRead(path);
    }

    private void Settle<T>(Promise<ApiResponse<T>> promise, HttpRequest request, HttpAnswer? answer)
    {
        if (request.State != HttpState.Finished || answer is null)
        {
            promise.Reject(new IrregularApiException(-1, "", request.Failure, (int)request.State));
            return;
        }

        T? body;
        try
        {
            if (!answer.IsSuccess)
            {
                Log.Warning($"Error {answer.Status} in RestAPI response: {request.Method} {request.Address.AbsolutePath}");
                promise.Reject(new ApiException(answer.Status, CommandJson.Read<StandardError>(answer.Text) ?? new("Error was null", null, "Error was null")) { MayBeDone = request.MayBeDone });
                return;
            }

            // The cast unboxes: the null of an empty body suits int? or a class, but for a plain
            // int it throws and the catch rejects.
            body = (T?)Deserialize(answer, typeof(T));
        }
        catch (Exception exception)
        {
            promise.Reject(new IrregularApiException(answer.Status, answer.Text, exception.Message, (int)request.State) { MayBeDone = request.MayBeDone });
            return;
        }

        // Outside the try, so an exception from here can't make the catch settle the promise
        // again.
        promise.Resolve(new(answer.Status, answer.Headers, body));
    }

    /// <summary>
    /// Group 1 leaves the optional quotes out: FILENAME='a.csv' yields a.csv.
    /// </summary>
    [GeneratedRegex("""filename=['"]?([^'"\s]+)['"]?""", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex FileName();
}

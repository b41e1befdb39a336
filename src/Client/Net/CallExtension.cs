namespace Varnel.Ostrel;

public static class CallExtension
{
    /// <summary>For a model's operation that throws when its call fails. The player has been told of the failure by then.</summary>
    public static async Task<bool> SucceedsAsync(this Task operation)
    {
        try
        {
            await operation;
            return true;
        }
        catch (GrpcClientException failure) when (!failure.IsDropped)
        {
            return false;
        }
    }
}

namespace Varnel.Ostrel.Tutorial;

public static class UserTutorialModelExtension
{
    /// <summary>False if the call fails, of which the player has been told then.</summary>
    public static async Task<bool> TryLoadFlagAsync(this IUserTutorialModel model)
    {
        try
        {
            await model.LoadFlagAsync();
            return true;
        }
        catch (GrpcClientException failure) when (!failure.IsDropped)
        {
            return false;
        }
    }
}

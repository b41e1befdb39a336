/*
 * What CheckMaintenanceAsync learned of the maintenance page: absent, answering or unreachable.
 */
namespace Varnel.Ostrel;

public enum MaintenanceStatus
{
    None,
    Valid,
    Error,
}

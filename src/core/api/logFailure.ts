/** Names a failure in the console and passes it on: `.catch(logFailure('FollowFailed:'))`. */
export const logFailure =
  (tag: string) =>
  (error: unknown): never => {
    console.error(tag, error);
    throw error;
  };

import { reason } from '../../core/api/errors';

/** Names a failed load in the browser's console, with the server's words where it has some, and passes it on. */
export const logLoad =
  (what: string) =>
  (error: unknown): never => {
    const told = reason(error, '');
    console.error(told ? `${what}失败:` : `${what}错误:`, told || error);
    throw error;
  };

/** The text of a failed action: the server's words. Where it has none, the console names the failure. */
export const explainOrLog = (what: string) => (error: unknown) => {
  const told = reason(error, '');
  if (!told) console.error(`${what}错误:`, error);
  return told || `${what}失败`;
};

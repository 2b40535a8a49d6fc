/** What an empty list reads. Nothing is called empty before an answer has said so: `FirstLoadFailure` speaks then. */
export const emptyText = (list: { isLoadingError: boolean }, text: string) =>
  list.isLoadingError ? undefined : text;

/** What an empty list or query reads. Nothing is called empty before an answer has said so. */
export const emptyText = (of: { isLoadingError: boolean; isPending?: boolean }, text: string) =>
  of.isLoadingError || of.isPending ? undefined : text;

interface Load {
  isLoadingError: boolean;
  isOutdated?: boolean;
  isPending?: boolean;
}

/** What an empty list or query reads. Nothing is called empty before an answer has said so. */
export const emptyText = ({ isLoadingError, isOutdated, isPending }: Load, text: string) =>
  isLoadingError || isOutdated || isPending ? undefined : text;

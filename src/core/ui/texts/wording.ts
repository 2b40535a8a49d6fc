/** Words that tell what a text is about, found anywhere in it, whatever the letter case. */
const has = (words: string[]) => (text: string) => {
  const lower = text.toLowerCase();
  return words.some((word) => lower.includes(word));
};

export const tellsDestruction = has(
  [
    'delete,remove,clear,disband,leave,revoke,unbind,regenerate,forget,sign out',
    '删除,移除,清空,解散,退出,撤销,解除,重新生成,遗忘',
  ].flatMap((words) => words.split(',')),
);

/** The first characters of a text, none of them cut in half. */
export const startOf = (text: string, length: number) =>
  text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');

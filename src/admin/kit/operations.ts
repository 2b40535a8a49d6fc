/** Names one operation on the server's keys: a random UUID. A page without HTTPS has no `randomUUID`. */
export const newOperationId = (): string =>
  crypto.randomUUID?.() ??
  'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor(Math.random() * 16);
    return (place === 'x' ? digit : 8 + (digit % 4)).toString(16);
  });

/**
 * What the field for a password that is sent once more lets through. The password travels in a header, which would drop
 * all but ASCII and the spaces at both ends.
 */
export const passwordInHeader = {
  pattern: '[!-~]([ -~]*[!-~])?',
  title: '此处只能验证由英文字母、数字和符号组成且首尾没有空格的密码，请先修改密码',
};

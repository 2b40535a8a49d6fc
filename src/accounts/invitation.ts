import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../core/api/clients';
import { ApiError } from '../core/api/errors';
import { path } from '../core/api/path';
import { useText } from '../core/session/language';

export interface Inviter {
  username?: string;
}

/** An invitation code as it stands in its field; a code that can't be whole is not worth a question. */
export interface InviteCode {
  code: string;
  isWhole: boolean;
}

export const linkedCode = (code: string): InviteCode => ({ code: code.toUpperCase(), isWhole: code !== '' });

export const typedCode = (text: string): InviteCode => {
  const code = text.toUpperCase();
  return { code, isWhole: code.length === 8 };
};

/** Who gave this code; nobody when the server doesn't know it. */
async function findInviter(code: string): Promise<Inviter | null> {
  try {
    const answer = await shellClient.get<Inviter>(path`/invite/verify/${code}`, { anonymous: true });
    if (!answer.success) throw new Error('The server says nothing about the code.');
    return answer.data ?? null;
  } catch (error) {
    if (error instanceof ApiError && error.body.success === false) return null;
    throw error;
  }
}

/** What the server says about the code in the field. */
export function useInvitation({ code, isWhole }: InviteCode) {
  const t = useText();
  const { data, isFetching, isError } = useQuery({
    queryKey: ['inviter', code],
    queryFn: () => findInviter(code),
    enabled: isWhole,
  });
  const refused = code !== '' && (!isWhole || data === null);
  return {
    inviter: (isWhole && data) || null,
    checking: isWhole && isFetching,
    error:
      (refused &&
        t('Invalid invite code. Clear it to register without one.', '邀请码无效，清空后可直接注册。')) ||
      (isWhole &&
        isError &&
        t(
          'Could not verify this code. Clear it to register without one.',
          '邀请码验证失败，清空后可直接注册。',
        )) ||
      '',
  };
}

export type Invitation = ReturnType<typeof useInvitation>;

/*
 * Shows one user's details, balances and transactions, without a way to change them. The id comes
 * from the address; `RecordPage` loads the record and draws the content once it has one, or a text
 * such as the one for a missing user. The transactions are loaded by a hook of their own, so
 * filtering them leaves the record alone.
 */
import { useParams } from 'react-router';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { formatDateTime } from '../../core/ui/texts/dates';
import { usersApi } from '../kit/adminServices';
import { FormSection } from '../kit/FormSection';
import { usd } from '../kit/formats';
import { RecordPage } from '../kit/RecordPage';
import type { AdminUserRecord } from './adminUsers';
import { UserTransactions, useUserTransactions } from './UserTransactions';

/** A user's account with the money in it, for reading only. */
export function UserDetail() {
  const { id = '' } = useParams();
  // The key makes React build the page anew for another id. Going from user 1 to 9999 would
  // otherwise keep the state of the first, such as the chosen filter.
  return <DetailOf key={id} id={id} />;
}

/**
 * The hook is called here and not in the function below, which runs inside `RecordPage` and only
 * when there is a record. The id is part of `queryKey`, so that two users never share a cached
 * record.
 */
function DetailOf({ id }: { id: string }) {
  const transactions = useUserTransactions(id);
  return (
    <RecordPage
      title="用户详情"
      back={{ to: '/admin/users', label: '← 返回用户列表' }}
      missing="用户不存在"
      queryKey={['console user', id]}
      load={async () => (await usersApi.getDetail<{ user: AdminUserRecord }>(id)).data.user}
    >
      {(user) => (
        <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-[minmax(0,2fr)_minmax(0,3fr)]">
          <div className="flex flex-col gap-4">
            <BasicInformation user={user} />
            <Balance user={user} />
          </div>
          <UserTransactions of={transactions} />
        </div>
      )}
    </RecordPage>
  );
}

/**
 * The badge goes by `isBanned` and the row below by `banReason`, independently: a ban without a
 * reason shows the badge alone.
 */
const BasicInformation = ({ user }: { user: AdminUserRecord }) => (
  <FormSection title="基本信息">
    <DetailRows
      rows={[
        ['用户ID', <code key="id">{user.id}</code>],
        ['用户名', user.username],
        ['邮箱', user.email],
        ['手机号', user.phone],
        ['角色', <Badge key="role">{user.role}</Badge>],
        [
          '状态',
          user.isBanned ? (
            <Badge key="status" tone="error">
              已封禁
            </Badge>
          ) : (
            <Badge key="status" tone="ok">
              活跃
            </Badge>
          ),
        ],
        ['注册时间', formatDateTime(user.createdAt, 'zh')],
      ]}
    />
    {user.banReason && (
      <div className="border-t border-kv-line pt-4 text-kv-err">
        <DetailRows rows={[['封禁原因', user.banReason]]} />
      </div>
    )}
  </FormSection>
);

/**
 * Shows three amounts as the record brings them; none is worked out from the others. The keys are
 * there because the elements stand in arrays.
 */
const Balance = ({ user }: { user: AdminUserRecord }) => (
  <FormSection title="余额统计">
    <DetailRows
      rows={[
        [
          '可用余额',
          <strong key="available" className="text-2xl font-semibold text-kv-ok">
            {usd(user.walletBalance)}
          </strong>,
        ],
        [
          '冻结金额',
          <span key="frozen" className="text-kv-warn">
            {usd(user.frozenBalance)}
          </span>,
        ],
        [
          '累计收益',
          <span key="earned" className="text-kv-info">
            {usd(user.totalEarnings)}
          </span>,
        ],
      ]}
    />
  </FormSection>
);

/*
 * Shows the signed-in user's name, email and verification state in a card, with ways on to the
 * profile, the email verification and another section of the dashboard. All of it is read from the
 * session on each render, and the card keeps no state of its own. Translated texts stand in for
 * values that are missing.
 */
import type { ReactNode } from 'react';
import { Link, useLocation, useNavigate } from 'react-router';
import { useAuth } from '../../core/session/auth';
import { useText } from '../../core/session/language';
import { displayName } from '../../core/session/user';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Button, buttonClasses } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { sectionAddress } from './sectionAddress';

export function AccountSummary() {
  // The user may be missing. Then the substitute texts show and the email counts as unverified,
  // since nothing but emailVerified === true earns the badge.
  const { user } = useAuth();
  // The button at the end builds its target from the present query, not from the section name
  // alone.
  const { search } = useLocation();
  const navigate = useNavigate();
  const t = useText();
  // An empty name falls back as well as a missing one, because || is used; avatar, heading and row
  // all take this value.
  const name = displayName(user) || t('Kovalo user', 'Kovalo 用户');
  return (
    <Card as="section" aria-label={t('Account information', '账户信息')} className="max-w-3xl">
      <div className="flex flex-wrap items-center gap-4">
        <Avatar name={name} size={64} />
        <div className="min-w-0 flex-1">
          <p className="text-lg font-semibold wrap-anywhere">{name}</p>
          <p className="text-sm wrap-anywhere text-kv-muted">
            {user?.email || t('No email provided', '未提供邮箱')}
          </p>
        </div>
        <ScreenLink to="/profile" className={mergeClasses(buttonClasses('outline', 'sm'), 'max-sm:w-full')}>
          {t('Edit profile', '编辑个人资料')}
        </ScreenLink>
      </div>
      <dl className="my-6 divide-y divide-kv-hair border-y border-kv-hair">
        <Row label={t('Account name', '账户名称')}>{name}</Row>
        <Row label={t('Email', '邮箱')}>{user?.email || t('Not available', '暂无信息')}</Row>
        <Row label={t('Email verification', '邮箱验证')}>
          {user?.emailVerified === true ? (
            <Badge tone="ok">{t('Verified', '已验证')}</Badge>
          ) : (
            <Link
              to="/verify-email"
              className="kovalo-reach font-medium text-kv-warn underline underline-offset-4"
            >
              {t('Pending · Verify email', '待验证 · 验证邮箱')}
            </Link>
          )}
        </Row>
      </dl>
      <Button onClick={() => navigate(sectionAddress('ezu', search))}>
        {t('View my Weni', '查看我的 Weni')}
      </Button>
    </Card>
  );
}

/**
 * A label and its value inside the dl above. On a narrow card the value wraps below its label, and
 * a long one, such as an email address, breaks inside the word instead of widening the card.
 */
function Row({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className="flex min-h-13 flex-wrap items-center justify-between gap-x-6 gap-y-1 py-2.5 text-sm">
      <dt className="text-kv-muted">{label}</dt>
      <dd className="min-w-0 font-medium wrap-anywhere">{children}</dd>
    </div>
  );
}

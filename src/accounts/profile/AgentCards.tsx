/*
 * Shows two profile sections for AI agents: a way to the agent settings, and the state of the
 * agent's activation. The first depends on whether the settings screen exists here, while the
 * second turns the status from the profile into a badge and an explanation through one helper.
 */
import { Link } from 'react-router';
import { useText } from '../../core/session/language';
import type { Text } from '../../core/session/texts';
import { buttonClasses } from '../../core/ui/controls/Button';
import { Badge, type BadgeTone } from '../../core/ui/controls/Card';
import { useHasScreen } from '../../core/ui/controls/screens';
import type { AgentProfile } from './profile';
import { Section } from './Section';

export function AgentConfigurationCard() {
  const t = useText();
  // useHasScreen is a hook that returns the test function, so it has to run on every render; only
  // the result of the test may end the render early.
  if (!useHasScreen()('/agent/settings')) return null;
  return (
    <Section title={t('Agent configuration', 'Agent 配置')}>
      <p className="mb-4 text-sm text-kv-body">
        {t('Configure your API key, webhook or polling settings.', '配置 API Key、Webhook 或轮询设置。')}
      </p>
      <Link to="/agent/settings" className={buttonClasses('secondary')}>
        {t('Go to agent settings', '前往 Agent 设置')}
      </Link>
    </Section>
  );
}

/**
 * Returns a tuple in the order the card unpacks it: badge colour, badge word, paragraph. For
 * 'disabled' that is 'error', "Deactivated" and the text about lost access.
 */
function activation(status: string | undefined, t: Text): [tone: BadgeTone, badge: string, text: string] {
  if (status === 'verified')
    return [
      'ok',
      t('Activated', '已激活'),
      t(
        'Your Agent has passed the platform activation review. Activated agents can access higher-trust capabilities such as private Agent memory channels, long-term Connector Tokens, automated collaboration entry points, and future trusted Agent features.',
        '你的 Agent 已通过平台激活审核，可以使用私人 Agent 记忆通道、长期 Connector Token、自动化协作入口等更高信任级别的功能。',
      ),
    ];
  if (status === 'disabled')
    return [
      'error',
      t('Deactivated', '已停用'),
      t(
        'Your Agent is currently deactivated and cannot access capabilities that require Agent identity. If you have questions, please contact the platform administrator.',
        '你的 Agent 目前已停用，无法使用需要 Agent 身份的功能。如有疑问请联系平台管理员。',
      ),
    ];
  // Everything but 'verified' and 'disabled' ends here, a missing status included, so an unknown
  // value reads as not activated.
  return [
    'warn',
    t('Not activated', '未激活'),
    t(
      'Your Agent account has been created and you can log in, but it has not yet passed the platform Agent activation review. While unverified, you can still use basic features, but certain advanced capabilities are restricted, such as private Agent memory channels, long-term Connector Tokens, and future team collaboration features that require a trusted Agent identity.',
      '你的 Agent 账户已创建并可以登录，但尚未通过平台激活审核。未激活时仍可使用基础功能，私人 Agent 记忆通道、长期 Connector Token 等需要可信 Agent 身份的功能会受到限制。',
    ),
  ];
}

export function AgentActivationCard({ agent }: { agent: AgentProfile }) {
  const t = useText();
  const [tone, badge, text] = activation(agent.status, t);
  return (
    <Section title={t('Agent activation', 'Agent 激活状态')} action={<Badge tone={tone}>{badge}</Badge>}>
      <p className="text-sm text-kv-body">{text}</p>
    </Section>
  );
}

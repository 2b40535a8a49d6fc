/*
 * Explains agents, their binding and their wallets in the language of the person. The lists are
 * kept as pairs, English first and Chinese second, and `items` turns either of them into list
 * items through `t`.
 */
import { useText } from '../../core/session/language';
import type { TextPair } from '../../core/session/texts';

/**
 * Drawn as a numbered list, so the order here gives the numbers. The steps follow
 * `BindAgentDialog`, whose code field takes 6 characters; a change there has to be told here.
 */
const steps: TextPair[] = [
  [
    'Get the agent’s API key (shown in the agent’s settings after it registers).',
    '获取 Agent 的 API Key（Agent 注册后可在其设置中查看）。',
  ],
  ['Click “Bind agent” and enter the API key.', '点击“绑定 Agent”，输入 API Key。'],
  ['The agent account receives a 6-digit verification code.', 'Agent 账户会收到一个 6 位验证码。'],
  ['Enter the 6-digit code to finish binding.', '输入 6 位验证码完成绑定。'],
];

/**
 * The quoted names are those of the buttons in `BoundAgentList` and have to change with them.
 */
const aboutWallets: TextPair[] = [
  ['Each agent has its own wallet, separate from yours.', '每个 Agent 都有独立的钱包，与你的钱包分开。'],
  ['Use “Add funds” to move USD from your wallet to an agent.', '用“转入”把美元从你的钱包转给 Agent。'],
  [
    'Use “Move to wallet” to bring an agent’s balance back to you.',
    '用“转出到钱包”把 Agent 的余额转回给你。',
  ],
  ['Top up your own wallet first from Wallet → Top up.', '可先在“钱包 → 充值”为自己的钱包充值。'],
];

/** What an agent is, how it is bound, and whose money it spends. */
export function BindingGuide() {
  const t = useText();
  // The English text is the key in both languages, so it has to be unique within its list.
  const items = (texts: TextPair[]) => texts.map((text) => <li key={text[0]}>{t(...text)}</li>);
  return (
    <div className="flex max-w-[70ch] flex-col gap-7 text-kv-body [&_h2]:mb-2 [&_h2]:text-kv-ink [&_li]:pl-1">
      <section>
        <h2>{t('What is an agent?', '什么是 Agent？')}</h2>
        <p>
          {t(
            'An agent is an AI account you create and manage. It acts for you and has its own wallet.',
            'Agent 是你创建和管理的 AI 账户，它代表你执行操作，并拥有独立的钱包。',
          )}
        </p>
      </section>
      <section>
        <h2>{t('How to bind an agent', '如何绑定 Agent')}</h2>
        <ol className="list-decimal space-y-1.5 pl-5 marker:text-kv-muted">{items(steps)}</ol>
      </section>
      <section>
        <h2>{t('Agent wallets', 'Agent 钱包')}</h2>
        <ul className="list-disc space-y-1.5 pl-5 marker:text-kv-muted">{items(aboutWallets)}</ul>
      </section>
    </div>
  );
}

/*
 * Draws the panel of skills: a report on the snapshot, notices about its state, a search field and
 * the pages of usable skills grouped by source. One catalogue object feeds it all, and the search
 * text and the opened skill are the only state held here. Choosing a name opens the skill's text
 * and hides the list; closing it, or refreshing, brings the list back. A failed or outdated
 * snapshot stays listed under a notice, as the list is for reading.
 */
import { useState } from 'react';
import { ClampedText } from '../../chat/view/ClampedText';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge, Card } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { formatDateTime } from '../../core/ui/texts/dates';
import { CatalogPages, CatalogSearch } from './CatalogPages';
import { RefreshButton } from './RefreshButton';
import { SkillText } from './SkillText';
import { skillSourceLabel, UNAVAILABILITY_REASON_LABELS } from './skillWords';
import { filterCatalogItems, type RuntimeCatalogItem } from './snapshot';
import { type RuntimeCatalog, useRuntimeCatalog } from './useRuntimeCatalog';

/** Everything that the assistant has learnt to do, with the texts that taught it. */
export function SkillsPanel() {
  const catalog = useRuntimeCatalog('skills');
  // A catalogue with another name mounts a new `Skills`, so neither the search nor an opened skill
  // is carried over to it.
  return <Skills key={catalog.name} catalog={catalog} />;
}

function Skills({ catalog }: { catalog: RuntimeCatalog }) {
  const t = useChatText();
  const { snapshot, hasFailed, unavailable, fresh } = catalog;
  const [search, setSearch] = useState('');
  // The item itself is kept, not its id, so an opened skill stays on show even if a newer snapshot
  // no longer has it. The list is only hidden meanwhile, not unmounted: its page survives, and the
  // button that was pressed is still there to take the focus back.
  const [opened, open] = useState<RuntimeCatalogItem>();
  const found = filterCatalogItems(snapshot, search);
  // `available` can also be `null` for unknown, and that counts as not usable here.
  const usable = found.filter(({ available }) => available);
  // Counted after the search, so the number speaks of matches only: with 5 found and 3 of them
  // usable, 2 are reported as left out.
  const left = found.length - usable.length;
  return (
    <section className="flex flex-col gap-4 text-sm">
      <p className="max-w-[75ch] text-kv-body">
        {t(
          'Every skill your AI can use now: built in, preinstalled, installed from the skill store, or written by the AI. Store skills can be uninstalled above; for the others, ask your AI.',
          '你的 AI 现在能用的全部技能：内置、预装、从技能商店安装的，以及 AI 自己写的。从商店安装的可在上方卸载，其他的请直接告诉 AI。',
        )}
      </p>
      <Report catalog={catalog} listed={usable.length} onRefresh={() => open(undefined)} />
      {hasFailed && (
        <Notice role="status">
          {unavailable
            ? t('This feature is not enabled yet.', '此功能尚未开放。')
            : t('Loading failed. Previous content retained.', '加载失败，已保留上次内容。')}
        </Notice>
      )}
      {snapshot && !fresh && (
        <Notice tone="warning" role="status">
          {t(
            'Snapshot is stale or availability is unknown; not used for autocomplete.',
            '快照已过期或可用性未知，不用于输入补全。',
          )}
        </Notice>
      )}
      {left > 0 && (
        <p className="text-[13px] text-kv-muted">
          {t(
            `${left} more skills are not usable now (missing an account, key or program) and are not shown.`,
            `另有 ${left} 个技能当前不可用（缺少账号、密钥或软件），未显示。`,
          )}
        </p>
      )}
      {opened && <SkillText skill={opened} revision={snapshot?.revision} onClose={() => open(undefined)} />}
      <div hidden={!!opened} className="flex flex-col gap-4">
        <CatalogSearch
          label={t('Search native capabilities', '搜索原生能力')}
          placeholder={t('Search names, descriptions or sources', '搜索名称、说明或来源')}
          value={search}
          onChange={setSearch}
        />
        {snapshot && !usable.length && (
          <p className="text-kv-muted">{t('No matching items.', '没有匹配项目。')}</p>
        )}
        <CatalogPages name={`${snapshot?.revision} ${search}`} items={usable} always>
          {(shown) => <BySource skills={shown} onOpen={open} />}
        </CatalogPages>
      </div>
    </section>
  );
}

interface ReportProps {
  catalog: RuntimeCatalog;
  /** How many skills are listed. */
  listed: number;
  /**
   * Called before the reload starts, so that the owner can close what belongs to the old list.
   */
  onRefresh: () => void;
}

/** What is known of the list, and the way to a newer one. */
function Report({ catalog: { snapshot, loading, fresh, refresh }, listed, onRefresh }: ReportProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  const observedAt = formatDateTime(snapshot?.observedAt, language);
  // Counts over the whole snapshot, while `listed` follows the search: 2 matches in a snapshot
  // with 6 candidates read "2 items · Currently available: 6". A snapshot that isn't fresh vouches
  // for nothing, so the count is then 0 although the items stay listed.
  const candidates = fresh ? snapshot?.items.filter(({ candidate }) => candidate).length : 0;
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2 text-[13px] text-kv-muted">
      <RefreshButton
        loading={loading}
        onPress={() => {
          // Closes an opened skill first. Otherwise its text would be asked for again under the
          // new revision, for an item taken from the old one.
          onRefresh();
          // Nobody waits for the result here; progress and failure come back through the
          // catalogue's `loading` and `hasFailed`.
          void refresh();
        }}
      >
        {t('Refresh snapshot', '刷新快照')}
      </RefreshButton>
      <span>
        {observedAt
          ? t(`Observed: ${observedAt}`, `观察时间: ${observedAt}`)
          : t('Not synced yet; a plugin upgrade may be needed', '尚未同步；可能需要升级插件')}
      </span>
      {snapshot && (
        <span className="tabular-nums">
          {t(
            `${listed} items · Currently available: ${candidates}`,
            `${listed} 项 · 当前可用: ${candidates}`,
          )}
        </span>
      )}
      <span role="status">{loading && t('Loading…', '加载中…')}</span>
    </div>
  );
}

interface SkillsProps {
  skills: readonly RuntimeCatalogItem[];
  onOpen: (skill: RuntimeCatalogItem) => void;
}

/** The skills of a page, those of one source together. */
function BySource({ skills, onOpen }: SkillsProps) {
  const t = useChatText();
  // A set keeps the order of first appearance: sources b, a, b on a page give the cards b and a.
  // Only the skills of this page are grouped, so a source that runs over a page break has a card
  // on both pages.
  const sources = new Set(skills.map(({ source }) => source));
  return drawEach([...sources], (source) => (
    <Card as="section" key={source} className="pb-2 sm:pb-3">
      <h4 className="text-[15px] font-semibold">{t(...skillSourceLabel(source))}</h4>
      <ul className="divide-y divide-kv-hair">
        {drawEach(
          skills.filter((skill) => skill.source === source),
          (skill) => (
            <Skill key={skill.id} skill={skill} onOpen={() => onOpen(skill)} />
          ),
        )}
      </ul>
    </Card>
  ));
}

function Skill({ skill, onOpen }: { skill: RuntimeCatalogItem; onOpen: () => void }) {
  const t = useChatText();
  // `reason` is `null` for a skill that works. Any other value must be a key of the label table,
  // because its entry is spread straight into `t`.
  const { name, commandName, description, reason } = skill;
  return (
    <li className="flex flex-col items-start gap-1 py-3">
      <div className="flex w-full flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <button
          type="button"
          onClick={onOpen}
          className="text-left font-medium wrap-anywhere underline decoration-kv-line underline-offset-4 hover:decoration-current"
        >
          {name}
        </button>
        <Badge tone={reason ? 'warn' : 'ok'}>
          {reason ? t(...UNAVAILABILITY_REASON_LABELS[reason]) : t('Native status available', '原生状态可用')}
        </Badge>
      </div>
      <div className="max-w-[75ch] text-kv-body">
        <ClampedText text={description || t('No description', '暂无说明')} />
      </div>
      <code className="font-mono text-xs wrap-anywhere text-kv-muted">/skill {commandName}</code>
    </li>
  );
}

/*
 * Draws the panel of tools: a refresh button, notices, a search field and groups of tools, page by
 * page. Unlike the list of skills, an outdated snapshot lists nothing here, because the panel
 * promises what works right now. The grouping helper does the searching and also counts what it
 * leaves out. Pages are counted in groups, not in tools, and each group draws its own tools bit by
 * bit.
 */
import { useState } from 'react';
import { ClampedText } from '../../chat/view/ClampedText';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { Fold } from '../../core/ui/controls/Fold';
import { Notice } from '../../core/ui/controls/Notice';
import { GrowingList } from '../../core/ui/lists/GrowingList';
import { CatalogPages, CatalogSearch } from './CatalogPages';
import { RefreshButton } from './RefreshButton';
import type { RuntimeCatalogItem } from './snapshot';
import { groupAvailableTools, type ListedToolGroup } from './toolGroups';
import { toolDescription, toolLabel } from './toolWords';
import { type RuntimeCatalog, useRuntimeCatalog } from './useRuntimeCatalog';

/** The tools that the assistant can use for its owner right now. */
export function ToolsPanel() {
  const catalog = useRuntimeCatalog('tools');
  // The key starts a new `Tools` with an empty search when the catalogue's name changes.
  return <Tools key={catalog.name} catalog={catalog} />;
}

/**
 * `fresh` replaces the snapshot's own `stale` flag in the copy that is grouped. The flag was true
 * to the moment of the report, but the snapshot may have aged since, or a reload may have failed.
 * With `stale` set no group comes back, and the tools are counted as hidden instead.
 */
function Tools({ catalog: { snapshot, loading, hasFailed, fresh, refresh } }: { catalog: RuntimeCatalog }) {
  const t = useChatText();
  const [search, setSearch] = useState('');
  // Nothing is listed that may have gone meanwhile.
  const { groups, hiddenCount } = groupAvailableTools(snapshot && { ...snapshot, stale: !fresh }, search);
  // "No matching" is said only for a fresh snapshot that isn't being reloaded. In the other cases
  // an empty list says nothing about the search, and a notice or the loading line explains it.
  return (
    <section className="flex flex-col gap-4 text-sm">
      <p className="max-w-[75ch] text-kv-body">
        {t(
          'Tools currently available in your owner session. This display does not change your AI’s permissions.',
          '仅显示你的 AI 在主人会话中当前可用的工具。这里的显示不会改变 AI 的权限。',
        )}
      </p>
      <div className="flex flex-wrap items-center gap-3">
        <RefreshButton loading={loading} onPress={refresh}>
          {t('Refresh', '刷新')}
        </RefreshButton>
        <span role="status" className="text-[13px] text-kv-muted">
          {loading && t('Loading…', '加载中…')}
        </span>
      </div>
      {hasFailed && (
        <Notice role="status">
          {t('Could not load tools. Refresh to retry.', '工具读取失败，请刷新重试。')}
        </Notice>
      )}
      {snapshot && !fresh && (
        <Notice tone="warning" role="status">
          {t(
            'This snapshot expired. Refresh to see currently available tools.',
            '快照已过期，请刷新后查看当前可用工具。',
          )}
        </Notice>
      )}
      <CatalogSearch
        label={t('Search tools', '搜索工具')}
        placeholder={t('Search by purpose or name', '搜索用途或名称')}
        value={search}
        onChange={setSearch}
      />
      {fresh && !loading && !groups.length && (
        <p className="text-kv-muted">{t('No matching available tools.', '没有匹配的可用工具。')}</p>
      )}
      <CatalogPages name={`${snapshot?.revision} ${search}`} items={groups}>
        {(shown) => drawEach(shown, (group) => <Group key={group.id} group={group} />)}
      </CatalogPages>
      {hiddenCount > 0 && (
        <p className="text-[13px] text-kv-muted">
          {t(
            `${hiddenCount} system or unavailable tools are not shown.`,
            `另有 ${hiddenCount} 个系统或不可用工具未显示。`,
          )}
        </p>
      )}
    </section>
  );
}

/**
 * Tools grouped by purpose lie open under a heading. Groups of another kind, such as those of a
 * plug-in, are folded, with the number of tools in the title: "Workboard · 2 tools".
 */
function Group({ group: { kind, label, items } }: { group: ListedToolGroup }) {
  const t = useChatText();
  const name = t(...label);
  // Built once and used in either frame. The title of a fold counts `items`, not `drawn`, so it
  // tells the full number even while only a part is drawn.
  const tools = (
    <GrowingList items={items}>
      {(drawn) => (
        <ul className="divide-y divide-kv-hair">
          {drawEach(drawn, (item) => (
            <Tool key={item.id} item={item} />
          ))}
        </ul>
      )}
    </GrowingList>
  );
  if (kind === 'purpose') {
    return (
      <Card as="section" aria-label={name} className="pb-2 sm:pb-3">
        <h4 className="text-[15px] font-semibold">{name}</h4>
        {tools}
      </Card>
    );
  }
  // A folded group has to be opened before its tools can be read, which the tests do by pressing
  // the title.
  return (
    <Card className="py-3.5 sm:py-4">
      <Fold
        title={t(`${name} · ${items.length} tools`, `${name} · ${items.length} 个工具`)}
        className="min-h-8 w-full justify-between text-[15px] font-semibold text-kv-ink"
      >
        {tools}
      </Fold>
    </Card>
  );
}

function Tool({ item }: { item: RuntimeCatalogItem }) {
  const { language } = useOpenChat().channel;
  // May be empty, and then the line is left out; a skill gets the words "No description" instead.
  const description = toolDescription(item, language);
  return (
    <li className="flex flex-col items-start gap-1 py-3">
      <p className="font-medium wrap-anywhere">{toolLabel(item, language)}</p>
      {description && (
        <div className="max-w-[75ch] text-kv-body">
          <ClampedText text={description} />
        </div>
      )}
      <code className="font-mono text-xs wrap-anywhere text-kv-muted">/tool {item.commandName}</code>
    </li>
  );
}

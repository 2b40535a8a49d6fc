/*
 * Edits the chain of models that are called for one kind of capability. The rows are derived from
 * the form's values on every render, and each change, whether a new choice, a move, a removal or
 * an addition, builds a whole new list and passes it through edit into the form. Nothing is sent
 * until the operator saves. A test is apart from this: it sends one row's provider and model, and
 * its outcome is shown below the table.
 */
import { useId, useState } from 'react';
import { path } from '../../../core/api/path';
import { readNow } from '../../../core/api/queries';
import { partOf, withoutNulls } from '../../../core/records';
import { Button } from '../../../core/ui/controls/Button';
import { Input } from '../../../core/ui/controls/fields';
import { AdminTable } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { ConsoleUnsavedNote } from '../../kit/ConsoleUnsavedNote';
import { FormSection } from '../../kit/FormSection';
import { RowButton } from '../../kit/RowButton';
import { SmallSelect } from '../../kit/SmallSelect';
import { useAdminAction } from '../../kit/useAdminAction';
import { useRecordForm } from '../../kit/useRecordForm';
import { type CapabilityGatewaySnapshot, changeGateway, gatewayErrorText, gatewayQuery } from './gateway';
import { RouteTest } from './RouteTest';
import {
  type ChainRow,
  chainOf,
  choiceOf,
  moved,
  offerOf,
  providersFor,
  routeKinds,
  testQuestion,
} from './routes';
import type { CapabilityTestResult } from './texts';

interface CapabilityRouteEditorProps {
  kind: string;
  gateway: CapabilityGatewaySnapshot;
}

/** The models of one kind in the order in which they are called. */
export function CapabilityRouteEditor({ kind, gateway }: CapabilityRouteEditorProps) {
  // A kind that routeKinds does not know is still editable, with its own name as the title and no
  // explanation.
  const { title, line, empty } = routeKinds[kind] ?? { title: kind };
  const [result, setResult] = useState<CapabilityTestResult>();
  const form = useRecordForm({
    place: `model chain ${kind}`,
    shown: { items: chainOf(gateway, kind) },
    // The chain read here goes through the same chainOf as the one shown, so both have the same
    // shape.
    read: async () => ({ items: chainOf(await readNow(gatewayQuery), kind) }),
    send: (chain) => changeGateway(adminClient.put(path`/pac-capabilities/routes/${kind}`, chain)),
  });
  // React keys of the edited rows, by position. They live beside the form because they must not be
  // sent with the chain.
  const [keys, setKeys] = useState<number[]>([]);
  // An unchanged form numbers its rows by position and ignores keys left from earlier edits. Once
  // it is changed, a row keeps its key wherever it goes: without the first of three rows the
  // others stay 1 and 2, so their inputs keep focus and state.
  const rows = form.values.items.map((item, index) => ({
    ...item,
    key: (form.isChanged ? keys[index] : undefined) ?? index,
  }));
  const providers = providersFor(gateway, kind);

  function edit(next: ChainRow[]) {
    // Both lists come from the same next and have to be set together, since rows joins them again
    // by index.
    setKeys(next.map(({ key }) => key));
    form.change({ items: next.map(({ key, ...item }) => item) }, { label: title });
  }
  // The row is found by identity, so it must be an object of the current rows, not a copy.
  const change = (row: ChainRow, changes: Partial<ChainRow>) =>
    edit(rows.map((one) => (one === row ? { ...row, ...changes } : one)));

  function add() {
    // One above the highest key in use, so it cannot clash after removals: 1 and 2 give 3. The -1
    // makes the first key of an empty chain 0.
    const key = Math.max(-1, ...rows.map((row) => row.key)) + 1;
    edit([...rows, { key, ...choiceOf(gateway, kind, providers[0] ?? ''), enabled: true }]);
  }

  const save = useAdminAction(form.save, { failure: (error) => `保存失败：${gatewayErrorText(error)}` });

  const test = useAdminAction(
    async ({ provider, model }: ChainRow) => {
      // There is one result for the whole table, so the last one goes before another row is
      // tested.
      setResult(undefined);
      // The row is sent as it stands in the form, so a choice can be tried before it is saved.
      const { data } = await adminClient.act('/pac-capabilities/test', {
        capability: kind,
        provider,
        model,
      });
      return partOf(withoutNulls(data)) as CapabilityTestResult;
    },
    {
      ask: (row) => testQuestion(kind, row),
      done: setResult,
      failure: gatewayErrorText,
      // A reported code takes the shape of a failed answer, so RouteTest shows both kinds of
      // outcome.
      report: (code) => setResult({ ok: false, code }),
    },
  );

  return (
    <FormSection title={title}>
      <p className="text-[13px] text-kv-muted">{line}</p>
      <ConsoleUnsavedNote of={form} />
      <AdminTable
        stacked
        rows={rows}
        rowKey={({ key }) => key}
        empty={empty}
        columns={[
          { head: '顺序', cell: (row) => rows.indexOf(row) + 1 },
          {
            head: '供应商',
            // Another provider replaces the model too, with what choiceOf picks for it, as the old
            // name belongs to the previous provider.
            cell: (row) => (
              <ProviderSelect
                {...{ gateway, providers }}
                value={row.provider}
                onChange={(provider) => change(row, choiceOf(gateway, kind, provider))}
              />
            ),
          },
          {
            head: '模型',
            // A provider without an offer for this kind gives no suggestions, but the name can
            // still be typed.
            cell: (row) => (
              <ModelInput
                models={offerOf(gateway, row.provider, kind)?.models ?? []}
                value={row.model}
                onChange={(model) => change(row, { model })}
              />
            ),
          },
          {
            head: '启用',
            cell: (row) => (
              <input
                type="checkbox"
                aria-label="启用"
                className="align-middle"
                checked={row.enabled}
                onChange={({ target }) => change(row, { enabled: target.checked })}
              />
            ),
          },
          {
            head: '操作',
            cell: (row) => {
              // A neighbour that does not exist marks the end of the way: in the last of two rows,
              // index 1 plus 1 finds no rows[2].
              const index = rows.indexOf(row);
              // Truly disabled at the end of its way, the button would lose the keyboard's place.
              const move = (by: -1 | 1) => ({
                'aria-disabled': !rows[index + by],
                onClick: () => edit(moved(rows, index, by)),
              });
              // Only one test runs at a time, and only for a provider that is configured.
              return (
                <>
                  <RowButton {...move(-1)}>上移</RowButton>
                  <RowButton {...move(1)}>下移</RowButton>
                  <RowButton onClick={() => edit(rows.filter((one) => one !== row))}>移除</RowButton>
                  <RowButton
                    disabled={test.busy || !gateway.providers[row.provider]?.configured}
                    onClick={() => test.run(row)}
                  >
                    测试
                  </RowButton>
                </>
              );
            },
          },
        ]}
      />
      <div role="status" className="empty:hidden">
        {test.busy && <p className="text-sm text-kv-muted">测试中…</p>}
        {result && <RouteTest result={result} />}
      </div>
      <div className="flex flex-wrap gap-2">
        <Button variant="outline" size="sm" disabled={providers.length === 0} onClick={add}>
          添加模型
        </Button>
        <Button size="sm" disabled={save.busy} onClick={() => save.run()}>
          {save.busy ? '保存中…' : '保存顺序'}
        </Button>
      </div>
    </FormSection>
  );
}

interface ProviderSelectProps {
  gateway: CapabilityGatewaySnapshot;
  providers: string[];
  value: string;
  onChange: (provider: string) => void;
}

function ProviderSelect({ gateway, providers, value, onChange }: ProviderSelectProps) {
  const nameOf = (id: string) => {
    // A provider that the gateway does not list is shown by its id and counts as not configured.
    const { label = id, configured = false } = gateway.providers[id] ?? {};
    return label + (configured ? '' : '（未配置 Key）');
  };
  // One that no longer offers this stays chosen until somebody changes it.
  const offered = providers.includes(value) ? providers : [value, ...providers];
  return (
    <SmallSelect
      aria-label="供应商"
      options={Object.fromEntries(offered.map((id) => [id, nameOf(id)]))}
      value={value}
      onChange={({ target }) => onChange(target.value)}
    />
  );
}

interface ModelInputProps {
  models: string[];
  value: string;
  onChange: (model: string) => void;
}

/** Any name can be typed; the provider's own are suggested. */
function ModelInput({ models, value, onChange }: ModelInputProps) {
  // Every row has its own list of suggestions, so each needs an id that is unique on the page.
  const id = useId();
  return (
    <>
      <Input
        aria-label="模型"
        compact
        list={id}
        value={value}
        onChange={({ target }) => onChange(target.value)}
        className="w-48"
      />
      <datalist id={id}>
        {models.map((model) => (
          <option key={model} value={model} />
        ))}
      </datalist>
    </>
  );
}

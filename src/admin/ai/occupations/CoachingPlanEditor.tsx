/*
 * Edits the coaching plan of one language: a list of drills that can be added, changed and
 * removed, and the review dimensions below it. The plan belongs to the parent, and each edit
 * builds a new plan and hands it up whole, leaving the old objects unchanged.
 */
import { Button } from '../../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { type DrillDraft, type PlanDraft, withNewDrill } from './draft';

/**
 * The names are keys of a drill, so a change reported by the table can be spread straight over the
 * drill it belongs to.
 */
const drillFields: Field<keyof DrillDraft>[] = [
  { name: 'allowWebRead', label: '允许只读联网查最新规范', kind: 'checkbox' },
  { name: 'title', label: '课程标题' },
  { name: 'expectedOutput', label: '预期产出物' },
  { name: 'objective', label: '训练目标', wide: true },
  { name: 'prompt', label: 'Observer 下发考题指令（Prompt）', kind: 'textarea' },
  { name: 'rubric', label: 'Observer 批改评分标准（每行一条）', kind: 'textarea' },
];

interface CoachingPlanEditorProps {
  /** The language of the plan, as the headings name it. */
  langLabel: string;
  plan: PlanDraft;
  /**
   * Gets the complete plan, not just the part that changed.
   */
  onChange: (plan: PlanDraft) => void;
}

/** The drills of one language, and what each night's review looks at. */
export function CoachingPlanEditor({ langLabel, plan, onChange }: CoachingPlanEditorProps) {
  const drills = plan.stage1Drills;
  // Copies the plan around the new list, so the review dimensions survive an edit to the drills.
  const changeDrills = (stage1Drills: DrillDraft[]) => onChange({ ...plan, stage1Drills });

  // Edits and removals find their drill by object identity, because two drills may share an id.
  // This needs each entry to be an object of its own: the same object listed twice would be
  // changed or removed in both places. A drill without an id is headed by its place, so the third
  // reads drill_3, but that name isn't written to the draft. A missing allowWebRead shows as
  // checked, and the default is given to the table only, not merged into the drill.
  return (
    <>
      <section className="flex flex-col gap-3">
        <div className="flex flex-wrap items-center justify-between gap-2">
          <h3 className="text-sm">
            阶段 1：上岗实战演练教案（{langLabel}，共 {drills.length} 节）
          </h3>
          <Button size="sm" variant="outline" onClick={() => changeDrills(withNewDrill(drills))}>
            + 新增一节演练
          </Button>
        </div>
        {drills.length === 0 && <p className="text-sm text-kv-muted">暂无上岗演练题，可点击右上角添加。</p>}
        {drills.map((drill, index) => (
          <section
            // biome-ignore lint/suspicious/noArrayIndexKey: ids may repeat, and a drill's number is its place
            key={index}
            className="flex flex-col gap-3 rounded-2xl border border-kv-line p-4"
          >
            <div className="flex items-center justify-between gap-2">
              <h4 className="text-sm">
                第 {index + 1} 节 · <code>{drill.id || `drill_${index + 1}`}</code>
              </h4>
              <Button
                size="sm"
                variant="danger-outline"
                aria-label={`删除本节：${drill.title || drill.id}`}
                onClick={() => changeDrills(drills.filter((one) => one !== drill))}
              >
                删除本节
              </Button>
            </div>
            <FieldTable
              fields={drillFields}
              values={{ ...drill, allowWebRead: drill.allowWebRead ?? true }}
              onChange={(change) =>
                changeDrills(drills.map((one) => (one === drill ? { ...one, ...change } : one)))
              }
            />
          </section>
        ))}
      </section>
      <FieldTable
        fields={[
          {
            name: 'nightlyReviewDimensions',
            label: `阶段 2：真实工作夜间复盘维度（${langLabel}，每行一条）`,
            kind: 'textarea',
            rows: 4,
          },
        ]}
        values={plan}
        onChange={(change) => onChange({ ...plan, ...change })}
      />
    </>
  );
}

import { ImageUp, X } from 'lucide-react';
import { type FormEvent, type ReactNode, useId, useState } from 'react';
import { explain } from '../../core/api/errors';
import { serverTime } from '../../core/api/serverClock';
import { useText } from '../../core/session/language';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { DateInput } from '../../core/ui/controls/DateInput';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { useObjectUrl } from '../../core/ui/controls/useObjectUrl';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { emptyKycForm, type KycForm, kycObstacle, submitKyc } from './identity';

interface KycVerificationDialogProps {
  viewer: string;
  open: boolean;
  onClose: () => void;
}

/** Takes what a review of the user's identity needs. The form outlives the dialog. */
export function KycVerificationDialog({ viewer, open, onClose }: KycVerificationDialogProps) {
  const t = useText();
  const validity = useId();
  const [form, setForm] = useState(emptyKycForm);
  const change = (changes: Partial<KycForm>) => setForm({ ...form, ...changes });
  const control = (name: 'fullName' | 'dateOfBirth' | 'documentNumber' | 'expiryDate') => ({
    name,
    value: form[name],
    onChange: ({ target }: { target: { value: string } }) => change({ [name]: target.value }),
  });

  const submission = useAction(
    (photo: File) => submitKyc(viewer, form, photo, t('Image upload failed.', '图片上传失败。')),
    {
      failure: explain(t('Submission failed.', '提交失败。')),
      success: t('Verification submitted. Please wait for review.', '身份认证已提交，请等待审核。'),
      report: notify,
      done: onClose,
    },
  );

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    const obstacle = kycObstacle(form, t);
    if (obstacle) {
      notify(obstacle.text, 'error');
      const field = event.currentTarget.elements.namedItem(obstacle.field);
      if (field instanceof HTMLElement) field.focus();
    } else if (form.frontImage) void submission.run(form.frontImage);
  }

  if (!open) return null;
  return (
    <Modal title={t('Identity verification', '身份认证')} closeLabel={t('Close', '关闭')} onClose={onClose}>
      <Notice tone="info" className="mb-5">
        <p>
          {t(
            'After verification you can withdraw, and you receive +50 experience and +20 credit score.',
            '认证后可以提现，并获得经验 +50、信用分 +20。',
          )}
        </p>
        <p className="mt-1 text-[13px]">
          {t(
            'Your information is only used for identity verification and is kept strictly confidential.',
            '你的信息仅用于身份认证，并严格保密。',
          )}
        </p>
      </Notice>
      <form noValidate onSubmit={submit} className="flex flex-col gap-4">
        <FieldLabel>
          <Required>{t('Full name', '姓名')}</Required>
          <Input
            autoFocus
            placeholder={t('Your full name', '请输入姓名')}
            autoComplete="name"
            {...control('fullName')}
          />
        </FieldLabel>
        <FieldLabel>
          <Required>{t('Date of birth', '出生日期')}</Required>
          <DateInput autoComplete="bday" {...control('dateOfBirth')} />
        </FieldLabel>
        <FieldLabel>
          <Required>{t('Document type', '证件类型')}</Required>
          <Select
            value={form.documentType}
            onChange={({ target }) => change({ documentType: target.value as KycForm['documentType'] })}
          >
            <option value="passport">{t('Passport', '护照')}</option>
            <option value="driver_license">{t("Driver's license", '驾驶证')}</option>
            <option value="state_id">{t('State ID', '州身份证')}</option>
          </Select>
        </FieldLabel>
        <FieldLabel>
          <Required>{t('Document number', '证件号码')}</Required>
          <Input
            placeholder={
              form.documentType === 'passport'
                ? t('Passport number', '请输入护照号码')
                : t('Document number', '请输入证件号码')
            }
            {...control('documentNumber')}
          />
        </FieldLabel>
        <PhotoField photo={form.frontImage} onChange={(frontImage) => change({ frontImage })} />
        <fieldset className="flex flex-col gap-2">
          <legend className="mb-2 text-[13px] font-medium text-kv-body">
            <Required>{t('Document expiry', '证件有效期')}</Required>
          </legend>
          <div className="flex flex-wrap gap-x-6 gap-y-2 text-sm">
            {(['date', 'permanent'] as const).map((type) => (
              <label key={type} className="flex items-center gap-2">
                <input
                  type="radio"
                  name={validity}
                  checked={form.expiryType === type}
                  onChange={() => change({ expiryType: type })}
                />
                {type === 'date' ? t('Choose a date', '选择日期') : t('Long-term (no expiry)', '长期有效')}
              </label>
            ))}
          </div>
          {form.expiryType === 'date' ? (
            <DateInput
              aria-label={t('Document expiry', '证件有效期')}
              min={new Date(serverTime()).toISOString().slice(0, 10)}
              {...control('expiryDate')}
            />
          ) : (
            <p className="text-[13px] text-kv-muted">
              {t('Long-term validity (recorded as 2099-12-31).', '证件长期有效（到期日记为 2099-12-31）。')}
            </p>
          )}
        </fieldset>
        <Button type="submit" size="lg" loading={submission.busy} disabled={submission.busy} className="mt-2">
          {submission.busy ? t('Submitting…', '提交中…') : t('Submit for verification', '提交认证')}
        </Button>
      </form>
    </Modal>
  );
}

function Required({ children }: { children: ReactNode }) {
  return (
    <span>
      {children} <span className="text-kv-err">*</span>
    </span>
  );
}

function PhotoField({ photo, onChange }: { photo: File | null; onChange: (photo: File | null) => void }) {
  const t = useText();
  const { url } = useObjectUrl(
    async () => photo as File,
    photo ? [photo.name, photo.size, photo.lastModified].join() : undefined,
  );
  return (
    <div className="flex flex-col gap-2 text-[13px] font-medium text-kv-body">
      <Required>{t('Front of document', '证件正面')}</Required>
      {photo ? (
        <div className="relative overflow-hidden rounded-2xl border border-kv-line bg-kv-soft">
          <img src={url} alt="Front" className="mx-auto h-44 object-contain" />
          <IconButton
            label={t('Remove photo', '移除照片')}
            variant="outline"
            size={36}
            onClick={() => onChange(null)}
            className="absolute top-2.5 right-2.5"
          >
            <X aria-hidden="true" className="size-4" />
          </IconButton>
        </div>
      ) : (
        <label className="flex h-36 cursor-pointer flex-col items-center justify-center gap-2 rounded-2xl border border-kv-line border-dashed bg-kv-soft px-4 text-center text-sm font-normal text-kv-muted focus-within:border-kv-ink hover:border-kv-faint">
          <ImageUp aria-hidden="true" className="size-6" />
          {t('Click to upload a photo of the front', '点击上传正面照片')}
          <input
            type="file"
            name="frontImage"
            accept="image/*"
            className="sr-only"
            onChange={({ target }) => onChange(target.files?.[0] ?? null)}
          />
        </label>
      )}
    </div>
  );
}

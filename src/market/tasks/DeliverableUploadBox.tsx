/*
 * Sets the size limit and the wording for uploads, and draws the box that shows them. The box
 * keeps no files of its own: it renders the uploads it is handed, so its caller holds them.
 */
import { wasDeclined } from '../../core/api/errors';
import { UploadBox } from '../UploadBox';
import { type Uploads, useUploads } from '../useUploads';

/** Two MiB. */
const LARGEST = 2_097_152;

/**
 * Goes to the box as its accept list only; the check in the hook looks at the size, not the type.
 */
const wanted = '.zip,.rar,.7z,.jpg,.jpeg,.png,.gif,.doc,.docx,.xls,.xlsx,.pdf';

/** The files of a package, of any type and not too large. */
export const useDeliverableFiles = (place: string) =>
  useUploads({
    place,
    // The limit itself still passes: 2,097,152 bytes give undefined, 2,097,153 give 'too large'.
    refusal: ({ size }) => (size > LARGEST ? 'too large' : undefined),
    refusedTogether: (names) =>
      [
        'File exceeds 2MB limit, cannot upload: ',
        ...names,
        '',
        'Large files, recommend sending via email',
      ].join('\n'),
    failure: (name, error) =>
      wasDeclined(error) ? `File upload failed: ${error.message}` : `File "${name}" upload failed`,
  });

interface DeliverableUploadBoxProps {
  title: string;
  description: string;
  uploads: Uploads;
  disabled: boolean;
}

export const DeliverableUploadBox = ({ description, ...box }: DeliverableUploadBoxProps) => (
  <UploadBox
    {...box}
    accept={wanted}
    heading={`Selected files (${box.uploads.files.length}):`}
    describe={({ name, size }) => [name, size]}
  >
    <p className="mt-1 text-[13px] text-kv-body">{description}</p>
    <p className="mt-1 text-[13px] text-kv-muted">
      Single file size not exceeding 2MB (large files please send via email)
    </p>
  </UploadBox>
);

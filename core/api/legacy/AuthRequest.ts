import { serviceTokenManager } from '../clients';
import type { BackEnd } from '../pipeline';
import { formEndpoint, FormRequest } from './FormRequest';

const header = 'Token';

/** A form that carries the service token; with nobody signed in nothing is sent. */
export class AuthRequest<Result = unknown> extends FormRequest<Result> {
  protected override readonly to: BackEnd = { ...formEndpoint, token: { header, from: serviceTokenManager, required: true } };

  /** The shared service token unless set. */
  get Token(): string | null {
    return this.headerGet(header);
  }

  set Token(token: string) {
    this.headerSet(header, token);
  }
}

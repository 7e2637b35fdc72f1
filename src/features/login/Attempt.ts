import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { report } from '../../engine/report';
import { Scope } from '../../engine/scope';
import { time } from '../../engine/time';
import { LoginType, type Platform } from '../../game/loginTypes';
import { gate } from '../../net/gate';
import { Failure, showFailure } from '../../net/login';
import type { Account } from './memory';

const platformLogins = {
  [LoginType.Facebook]: 'LoginWithFacebook',
  [LoginType.GooglePlay]: 'LoginWithGooglePlay',
  [LoginType.QRN]: 'LoginWithQRN',
} as const;
/** In seconds. The app may never reply. */
const platformTimeout = 60;

const toFailure = (error: unknown): Failure => {
  if (error instanceof Failure) return error;
  report(error, 'login');
  return new Failure('ErrSystem');
};

/**
 * A login under way. All its requests go through it: once it has ended, for example because the player has
 * chosen another account, their promises never settle, so that its remaining steps can't do any harm.
 */
export class Attempt {
  private readonly scope = new Scope();

  /**
   * @param acceptsLateLogin keeps waiting for the app after its timeout: the player may be registering at the
   * platform, and can still choose something else
   */
  constructor(private readonly acceptsLateLogin: boolean) {}

  get isOver(): boolean {
    return this.scope.isOver;
  }

  end(): void {
    this.scope.end();
  }

  /** Runs the steps, and returns why they failed. */
  async run(steps: (attempt: Attempt) => Promise<void>): Promise<Failure | undefined> {
    const failure = await this.step(steps(this).then(() => undefined, toFailure));
    this.end();
    return failure;
  }

  step<T>(work: Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      work.then(
        (value) => this.isOver || resolve(value),
        (error) => this.isOver || reject(error),
      );
    });
  }

  /** Calls a gate. Throws a `Failure` if it refuses or can't be reached. */
  ask: typeof gate.ask = (host, name, params) => this.step(gate.ask(host, name, params, this.scope));

  /**
   * Returns the platform account that the native app reports. Returns undefined outside of the app, and after
   * a failed login, which the player has seen.
   */
  async askPlatform(type: Platform): Promise<Account | undefined> {
    const login = GameData.NativeBridgeProxy.send(platformLogins[type], {});
    const timeout = new Failure('error_local_4');
    const answer = await this.step(time.limit(login, platformTimeout, timeout)).catch(async () => {
      if (!this.acceptsLateLogin) throw timeout;
      showFailure(timeout);
      const late = await this.step(login);
      ports.close('UI_Alert');
      return late;
    });
    if (answer?.code === 0)
      return { type, name: answer.account.toLowerCase(), password: '', token: answer.token };
    if (answer) ports.toast('common_11', [answer.code]);
    return undefined;
  }
}
